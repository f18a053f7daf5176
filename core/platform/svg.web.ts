import { createElement, type ComponentType, type SVGProps } from 'react'

// The browser draws SVG by itself. Use attribute names that both sides know: no `onPress`, transforms as text.
const element = (tag: string): ComponentType<SVGProps<SVGElement>> =>
  function SvgElement(props) {
    return createElement(tag, props)
  }

export const Circle = element('circle')
export const Defs = element('defs')
export const G = element('g')
export const LinearGradient = element('linearGradient')
export const Path = element('path')
export const Pattern = element('pattern')
export const RadialGradient = element('radialGradient')
export const Rect = element('rect')
export const Stop = element('stop')

/** A drawing says nothing by itself: the control or text around it has the name. */
export const Svg: ComponentType<SVGProps<SVGElement>> = (props) =>
  createElement('svg', {
    'aria-hidden': true,
    ...props,
    style: { display: 'block', flexShrink: 0, ...props.style },
  })
