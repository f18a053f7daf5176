import { createElement, type ComponentType, type SVGProps } from 'react'

// The browser draws SVG by itself. Use attribute names that both sides know: no `onPress`, transforms as text.
const element = (tag: string) => tag as unknown as ComponentType<SVGProps<SVGElement>>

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
    // Cutting off what stands out costs more than all these drawings, in which nothing does.
    style: { display: 'block', flexShrink: 0, overflow: 'visible', ...props.style },
  })
