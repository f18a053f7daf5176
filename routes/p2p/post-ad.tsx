export { PostAdScreen as default } from '#/features/p2p/post-ad/PostAdScreen'
