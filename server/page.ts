/*
 * Builds a complete, self-contained HTML page from a title and ready-made content, with its styles
 * inline. The `html` template escapes a plain string such as the title, while content that is
 * itself made with `html` goes in as markup. Callers should therefore build their content with
 * `html`, so that values from a request are escaped there.
 */
import { html, raw } from 'hono/html'
import type { Call } from './world'

/**
 * Goes into the page through `raw`, because escaping would turn the `>` in selectors such as `main
 * > img` into an entity, which browsers don't decode inside a style element. The rules go by
 * element and position, so the order of the content matters: a paragraph right after the heading
 * is muted like a subtitle, and a button with the class `main` is the filled one.
 */
const style = `
  :root { --brand: #57308a; --ink: #1d1b22; --muted: #6b6775; --line: #e6e3ec; }
  * { box-sizing: border-box; margin: 0 }
  body { padding: 32px 16px; background: #f6f5f9; color: var(--ink); font: 15px/1.45 Lato, system-ui, sans-serif }
  main { max-width: 480px; margin: auto; padding: 24px; border: 1px solid var(--line); border-radius: 16px; background: #fff }
  h1 { font-size: 19px; font-weight: 900; line-height: 1.3 }
  h1 + p { margin: 4px 0 20px; color: var(--muted) }
  p + p { margin-top: 12px }
  a { color: var(--brand) }
  main > img { display: block; width: 100%; height: auto; margin: 16px 0; border-radius: 12px }
  ul { padding: 0; list-style: none }
  button { display: flex; align-items: center; gap: 12px; width: 100%; min-height: 42px; padding: 8px; border: 0;
    border-radius: 10px; background: none; color: inherit; font: inherit; text-align: start; cursor: pointer }
  button:hover { background: color-mix(in srgb, var(--brand) 8%, #fff) }
  button img { border-radius: 50% }
  button small { display: block; color: var(--muted); font-size: 13px }
  button small::first-letter { text-transform: uppercase }
  button.main { justify-content: center; background: var(--brand); color: #fff; font-weight: 700 }
  select { display: block; width: 100%; min-height: 42px; margin: 6px 0 16px; padding: 8px; border: 1px solid var(--line);
    border-radius: 10px; background: #fff; color: inherit; font: inherit }
  summary { min-height: 24px; color: var(--brand); font-weight: 700; cursor: pointer }
  details { margin-top: 16px; padding-top: 16px; border-top: 1px solid var(--line) }
  summary + ul { margin-top: 8px }
  :focus-visible { outline: 2px solid var(--brand); outline-offset: 2px }
`

/** Stands in for a page outside the client, such as a network's login or a mailbox. */
export const answerPage = (c: Call, title: string, content: ReturnType<typeof html>, lang = 'en') =>
  c.html(
    html`<!doctype html>
      <html lang="${lang}">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <link rel="icon" href="/img/TLV.svg" />
          <title>${title}</title>
          <style>
            ${raw(style)}
          </style>
        </head>
        <body>
          <main>
            <h1>${title}</h1>
            ${content}
          </main>
        </body>
      </html>`,
  )
