import { session, type WebContents } from 'electron';
import { CodedError } from '#shared/codedError';
import { letAskForScreen } from '../windows/pagePermissions';
import { listSources } from './sources';

/** A source as the share that goes on in it has named it. */
export interface SharedSource {
  sourceId: string;
  sourceName: string;
}

interface Picture {
  id: string;
  name: string;
}

/**
 * Has the page's next `getDisplayMedia` see this source, if it is among those that are shared. A
 * page that asks by itself sees nothing.
 */
export async function letCapture(
  page: WebContents,
  sourceId: string,
  shares: readonly SharedSource[],
): Promise<void> {
  const picture = await findShared(sourceId, shares);
  if (!picture) throw new CodedError('BACKSEAT_NOT_SHARED', 'nobody shares this source');
  letAskForScreen(page);
  showNext(page, picture);
  // A page has to be clicked before it may ask, and a window can come back while nobody clicks.
  await page.executeJavaScript('', true);
}

function showNext(page: WebContents, picture: Picture): void {
  let next: Picture | null = picture;
  session.defaultSession.setDisplayMediaRequestHandler(({ frame, audioRequested }, answer) => {
    if (!next || frame !== page.mainFrame) return answer(null);
    // The computer's sound comes along on Windows only.
    const hasSound = audioRequested && process.platform === 'win32';
    answer({ video: next, ...(hasSound && { audio: 'loopback' }) });
    next = null;
  });
}

/** A window that closed may be back with another id. */
async function findShared(
  sourceId: string,
  shares: readonly SharedSource[],
): Promise<Picture | undefined> {
  const named = shares.find((share) => share.sourceId === sourceId);
  if (named) return { id: sourceId, name: named.sourceName };
  const sources = await listSources({ thumbnails: false });
  const source = sources.find(({ id }) => id === sourceId);
  const isBack = shares.some(
    (share) => source?.name === share.sourceName && share.sourceId.startsWith(source.kind),
  );
  return isBack ? source : undefined;
}
