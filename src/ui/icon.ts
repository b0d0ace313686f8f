import { h, type SVGAttributes } from 'vue'

interface IconAttributes extends SVGAttributes {
  size?: number | string
  strokeWidth?: number | string
}

/** Draws an icon with two elements, and little work: a long feed has thousands. `shapes` is the `d` of a path. */
export const icon = (shapes: string) =>
  Object.assign(
    ({ size = 24, strokeWidth = 1.75, ...attributes }: IconAttributes) =>
      h(
        'svg',
        {
          width: size,
          height: size,
          viewBox: '0 0 24 24',
          fill: 'none',
          stroke: 'currentColor',
          'stroke-width': strokeWidth,
          'stroke-linecap': 'round',
          'stroke-linejoin': 'round',
          'aria-hidden': attributes.role ? undefined : 'true',
          ...attributes,
        },
        [h('path', { d: shapes })],
      ),
    { inheritAttrs: false },
  )
