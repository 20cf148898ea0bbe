import { html } from 'hono/html';

/** A stand-in for another service's sign-in page. Each link is one of the user's answers. */
export const choicePage = (title: string, heading: string, links: [text: string, url: string][]) =>
  html`<!doctype html><title>${title}</title>
    <body style="font: 18px system-ui; max-width: 30em; margin: 4em auto">
    <h1>${heading}</h1>${links.map(([text, url]) => html`<p><a href="${url}">${text}</a></p>`)}`;
