import { setTimeout as sleep } from 'node:timers/promises';
import { type BrowserWindow, session, type WebContents } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import type { PopupAction } from '#shared/ipc/program';
import { logger } from '../service/log';
import { openExternally } from '../windows/links';
import { pushTo } from '../windows/push';
import { popupOrigins } from './feed';
import { isAllowedPopupUrl, popupActionFromUrl, routeSubframeNavigation } from './popupUrls';

/** Whether the latest popup page has loaded without errors. */
let loadedOk = false;

const isPopupFrameUrl = (url: string) => isAllowedPopupUrl(url, popupOrigins());

/**
 * Lets the main window show popup pages in a frame. The frame can't navigate elsewhere or open
 * windows.
 */
export function installPopupFrameGuards(window: BrowserWindow): void {
  const page = window.webContents;
  allowFraming(page);
  followLoads(page);
  page.setWindowOpenHandler(({ url }) => {
    const action = popupActionFromUrl(url, popupOrigins());
    if (action === null) openExternally(url);
    else if (action !== 'unknown' && showsPopup(page)) runAction(page, action);
    else logger.info(`popup: dropped action link ${url.slice(0, 80)}`);
    return { action: 'deny' };
  });
  page.on('will-frame-navigate', (event) => {
    if (event.isMainFrame) return;
    const route = routeSubframeNavigation(event.url, event.frame?.url ?? '', popupOrigins());
    if (route === 'allow') return;
    event.preventDefault();
    if (route === 'external') openExternally(event.url);
    else if (route === 'block') logger.info(`popup: blocked frame load ${event.url.slice(0, 80)}`);
    else runAction(page, route.action);
  });
  page.on('will-redirect', (event) => {
    if (!event.isMainFrame && !isPopupFrameUrl(event.url)) event.preventDefault();
  });
  page.on('before-input-event', (_event, { type, key }) => {
    if (type !== 'keyDown' || key !== 'Escape') return;
    if (isPopupFrameUrl(page.focusedFrame?.url ?? '')) {
      pushTo(page, IpcChannel.app.startupPopupEscape);
    }
  });
}

const showsPopup = (page: WebContents) =>
  page.mainFrame.framesInSubtree.some((frame) => isPopupFrameUrl(frame.url));

function runAction(page: WebContents, action: PopupAction): void {
  logger.info(`popup: action ${action}`);
  pushTo(page, IpcChannel.app.startupPopupAction, action);
}

function followLoads(page: WebContents): void {
  const note = (url: string, isMainFrame: boolean, ok: boolean) => {
    if (!isMainFrame && isPopupFrameUrl(url)) loadedOk = ok;
  };
  page.on('did-start-navigation', ({ url, isMainFrame }) => note(url, isMainFrame, false));
  page.on('did-frame-navigate', (_event, url, status, _text, isMainFrame) =>
    note(url, isMainFrame, status >= 200 && status < 300),
  );
  page.on('did-fail-provisional-load', (_event, _code, _text, url, isMainFrame) =>
    note(url, isMainFrame, false),
  );
}

/**
 * Whether the popup has loaded. Waits a moment, because the page notices a load before this
 * process.
 */
export async function popupFrameLoadedOk(waitMs = 1500): Promise<boolean> {
  const end = performance.now() + waitMs;
  while (!loadedOk && performance.now() < end) await sleep(100);
  return loadedOk;
}

/** Removes the site's headers that would forbid showing its pages in a frame. */
function allowFraming(page: WebContents): void {
  const urls = popupOrigins().map((origin) => `${origin}/popup/*`);
  if (urls.length === 0) return;
  session.defaultSession.webRequest.onHeadersReceived({ urls }, (response, answer) => {
    const { url, resourceType, webContentsId, responseHeaders } = response;
    const isPopup =
      resourceType === 'subFrame' && webContentsId === page.id && isPopupFrameUrl(url);
    answer(
      isPopup && responseHeaders ? { responseHeaders: withoutFramingRules(responseHeaders) } : {},
    );
  });
}

export function withoutFramingRules(headers: Record<string, string[]>): Record<string, string[]> {
  const kept = Object.entries(headers).flatMap(([name, values]): [string, string[]][] => {
    if (/^x-frame-options$/i.test(name)) return [];
    if (!/^content-security-policy$/i.test(name)) return [[name, values]];
    const policies = values.map(stripFrameAncestors).filter(Boolean);
    return policies.length > 0 ? [[name, policies]] : [];
  });
  return Object.fromEntries(kept);
}

const stripFrameAncestors = (policy: string) =>
  policy
    .split(';')
    .map((directive) => directive.trim())
    .filter((directive) => directive && !/^frame-ancestors(\s|$)/i.test(directive))
    .join('; ');
