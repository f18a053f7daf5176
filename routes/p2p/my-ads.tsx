export { MyAdsScreen as default } from '#/features/p2p/my-ads/MyAdsScreen'
