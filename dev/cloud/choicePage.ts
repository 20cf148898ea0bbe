import { html } from 'hono/html';

/** Stands for the page of a service that somebody signs in with: each of its links is an answer. */
export const choicePage = (title: string, heading: string, links: [text: string, url: string][]) =>
  html`<!doctype html><title>${title}</title>
    <body style="font: 18px system-ui; max-width: 30em; margin: 4em auto">
    <h1>${heading}</h1>${links.map(([text, url]) => html`<p><a href="${url}">${text}</a></p>`)}`;
