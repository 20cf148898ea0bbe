import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { documentLanguage, type UiLanguage } from '#shared/i18n/languages';
import { SAFE_MODE_COPY } from '#shared/i18n/mainTexts';
import { escapeHtml } from '../../windows/html';
import style from './page.css';

export type PageTheme = 'light' | 'dark' | 'system';

interface PageOptions {
  lang: UiLanguage;
  cause: 'forced' | 'repeated';
  theme: PageTheme;
  version: string;
  packaged: boolean;
}

/**
 * Returns the safe-mode page as a single text, because the program's files may be damaged. It has
 * no script: `bridge/safeMode.ts` handles its buttons.
 */
export function renderSafeModeHtml({ lang, cause, theme, version, packaged }: PageOptions): string {
  const copy = SAFE_MODE_COPY[lang];
  const text = (key: keyof typeof copy) => escapeHtml(copy[key]);
  const css = fontFaces(lang) + style;
  const hash = createHash('sha256').update(css).digest('base64');
  return `<!doctype html>
<html lang="${documentLanguage(lang)}" data-theme="${theme}">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; style-src 'sha256-${hash}'; font-src data:; base-uri 'none'; form-action 'none'">
<title>${text('docTitle')}</title>
<style>${css}</style>
</head>
<body data-language="${lang}" data-version="${escapeHtml(version)}"${packaged ? ' data-packaged' : ''}>
<header>
${SLEEPING_FACE}
<h1>${text('title')}</h1>
<p>${text(cause === 'forced' ? 'bodyForced' : 'bodyRepeated')}</p>
</header>
<main>
<h2>${text('updatesHeading')}</h2>
<div class="card row">
<p id="update-status" role="status">${text(packaged ? 'updatesHint' : 'updatesDev')}</p>
<button id="update"${packaged ? '' : ' disabled'}>${text('check')}</button>
<progress id="update-progress" max="100" hidden></progress>
</div>
<h2>${text('otherHeading')}</h2>
<div class="card">
<div class="row"><p>${text('normalHint')}</p><button id="normal-start" class="accent">${text('normal')}</button></div>
<div class="row"><p>${text('resetHint')}</p><button id="reset">${text('reset')}</button></div>
<div class="row" id="confirmation" role="group" aria-labelledby="question" hidden>
<p id="question">${text('resetConfirm')}</p>
<button id="keep">${text('resetNo')}</button><button id="confirm-reset" class="danger">${text('resetYes')}</button>
</div>
<div class="row"><p>${text('logsHint')}</p><button id="open-logs">${text('openLogs')}</button></div>
</div>
<p id="outcome" role="status"></p>
</main>
<footer>${escapeHtml(copy.versionLine.replace('{v}', () => version))}</footer>
</body>
</html>`;
}

const SLEEPING_FACE = `<svg viewBox="0 0 16 16" shape-rendering="crispEdges" aria-hidden="true">
<path fill="#2f3f6e" d="M0 0h16v16H0z"/>
<path fill="#3a4b82" d="M4 0h4v4H4zM12 0h4v4h-4zM0 8h4v4H0zM12 8h4v4h-4z"/>
<path fill="#7fb0ff" d="M2 14h12v2H2z"/>
<path fill="#f3ae80" d="M4 5h8v9H4z"/>
<path fill="#5a3a2c" d="M4 2h8v1h1v6h-1V6h-1V5H7v1H5v1H4v2H3V3h1zM5 9h2v1H5zM9 9h2v1H9z"/>
<path fill="#dd8558" d="M7 12h2v1H7z"/>
</svg>`;

/** Returns the page's fonts, or '' if they are missing. Then the page uses the system's. */
function fontFaces(lang: UiLanguage): string {
  const scripts = lang === 'ru' ? ['latin', 'cyrillic'] : ['latin'];
  const { resolve } = createRequire(import.meta.url);
  try {
    return scripts
      .map((script) => {
        const name = `@fontsource-variable/onest/files/onest-${script}-wght-normal.woff2`;
        const data = readFileSync(resolve(name), 'base64');
        const family = script === 'latin' ? 'Onest' : 'Onest Cyrillic';
        return `@font-face{font-family:"${family}";font-weight:100 900;src:url(data:font/woff2;base64,${data})}`;
      })
      .join('');
  } catch {
    return '';
  }
}
