import type { PopupAction } from '#shared/ipc/program';

const PAGES = '/popup/';
const ACTIONS = '/popup/_action/';
const POPUP_ACTIONS: readonly string[] = ['chatgpt-plan'] satisfies PopupAction[];

function pathAt(url: string, origins: readonly string[]): string | undefined {
  if (!URL.canParse(url)) return undefined;
  const { origin, username, password, pathname } = new URL(url);
  return origins.includes(origin) && !username && !password ? pathname : undefined;
}

/** Whether a page may be shown as a popup. `origins` are the sites that popups may come from. */
export function isAllowedPopupUrl(url: string, origins: readonly string[]): boolean {
  const path = pathAt(url, origins);
  return path?.startsWith(PAGES) === true && !path.startsWith(ACTIONS);
}

/** Returns the action that a link requests from the program, or `null` for an ordinary link. */
export function popupActionFromUrl(
  url: string,
  origins: readonly string[],
): PopupAction | 'unknown' | null {
  const path = pathAt(url, origins);
  if (!path?.startsWith(ACTIONS)) return null;
  const action = path.slice(ACTIONS.length);
  return POPUP_ACTIONS.includes(action) ? (action as PopupAction) : 'unknown';
}

type Route = 'allow' | 'block' | 'external' | { action: PopupAction };

/** Decides what happens when a frame of the main window navigates from `fromUrl` to `url`. */
export function routeSubframeNavigation(
  url: string,
  fromUrl: string,
  origins: readonly string[],
): Route {
  const action = popupActionFromUrl(url, origins);
  const isPopup = isAllowedPopupUrl(fromUrl, origins);
  if (action) return isPopup && action !== 'unknown' ? { action } : 'block';
  if (url === 'about:blank' || isAllowedPopupUrl(url, origins)) return 'allow';
  return isPopup ? 'external' : 'block';
}
