/*
 * Draws square SVG pictures for people and for pages without storing anything: the name or id
 * seeds a random generator, and the parts of the picture are picked with its numbers, one after
 * the other. The order of the draws and the lengths of the lists are therefore part of the result,
 * and changing either gives existing names other pictures. Shapes are listed from back to front,
 * because SVG paints later elements over earlier ones.
 */
import { oneOf, randomOf } from './random'
import { svg } from './shapes'

/**
 * A choice is the random number times the length, rounded down: 0.9 picks index 5 of these six,
 * and would pick index 6 if a seventh were added.
 */
const grounds = ['#e4ddf0', '#fbe3cf', '#d5e8e0', '#d6e4f5', '#f7dcdc', '#e9e6d3']
const skins = ['#f3cfb0', '#e6b48f', '#c98e66', '#9a6544', '#6f4630']
const hairs = ['#2b2024', '#4a2f25', '#8b5a33', '#c9964f', '#7d7f88', '#a8452f']
/**
 * These also fill the background of page pictures, under a white sign, so a pale colour here would
 * hide the sign.
 */
const shirts = ['#57308a', '#2f6f6d', '#c7593d', '#2c4a7c', '#8a5a83', '#38603a']

/** The hair behind the face, and the hair over it. */
const hairstyles = [
  ['<ellipse cx="96" cy="78" rx="43" ry="42"/>', '<path d="M56 84C56 32 136 32 136 84C118 66 74 66 56 84Z"/>'],
  [
    '<path d="M44 146V84a52 50 0 0 1 104 0v62Z"/>',
    '<path d="M56 92C56 36 136 36 136 92C124 76 104 70 96 54C88 70 68 76 56 92Z"/>',
  ],
  [
    '<ellipse cx="96" cy="76" rx="42" ry="40"/>',
    '<path d="M55 86C54 38 142 38 137 84C112 82 82 76 72 62C70 72 62 80 55 86Z"/>',
  ],
  [
    '<circle cx="96" cy="32" r="18"/><ellipse cx="96" cy="80" rx="42" ry="42"/>',
    '<path d="M56 84C56 32 136 32 136 84C122 60 70 60 56 84Z"/>',
  ],
] as const

/** A portrait, always the same for a name. */
export function personPicture(name: string): string {
  const random = randomOf(name)
  // One draw for each list, in this order; the hairstyle takes the fifth.
  const [ground, skin, hair, shirt] = [grounds, skins, hairs, shirts].map(colours => oneOf(random, colours))
  const [behind, over] = oneOf(random, hairstyles)
  return svg(
    192,
    192,
    `<rect width="192" height="192" fill="${ground}"/><g fill="${hair}">${behind}</g>` +
      `<path d="M24 192c0-46 30-62 72-62s72 16 72 62Z" fill="${shirt}"/>` +
      `<rect x="80" y="112" width="32" height="36" rx="16" fill="${skin}"/>` +
      `<ellipse cx="96" cy="92" rx="38" ry="42" fill="${skin}"/><g fill="${hair}">${over}</g>`,
  )
}

/**
 * Parts without a fill inherit white from the group around them. The black triangle sets its own
 * and, being mostly transparent, only darkens what is under it.
 */
const signs = [
  '<path d="M48 140L96 44l48 96Z"/><path d="M76 140l20-40 20 40Z" fill="#000" opacity=".3"/>',
  '<circle cx="78" cy="96" r="38"/><circle cx="116" cy="96" r="38" opacity=".55"/>',
  '<rect x="46" y="104" width="26" height="40" rx="4"/><rect x="83" y="76" width="26" height="68" rx="4"/><rect x="120" y="48" width="26" height="96" rx="4"/>',
  '<path d="M96 44a52 52 0 1 0 52 52H96Z"/><path d="M110 44v38h38a38 38 0 0 0-38-38Z" opacity=".55"/>',
]

/** The logo of an organisation's page or of a web site. */
export function pagePicture(id: string): string {
  const random = randomOf(id)
  return svg(
    192,
    192,
    `<rect width="192" height="192" fill="${oneOf(random, shirts)}"/><g fill="#fff">${oneOf(random, signs)}</g>`,
  )
}
