import { session, type WebContents } from 'electron';
import { CodedError } from '#shared/codedError';
import { letAskForScreen } from '../windows/pagePermissions';
import { listSources } from './sources';

/** A share, as far as its picture is concerned. */
export interface SharedSource {
  sourceId: string;
  readonly state: { readonly sourceName: string };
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
  const share = await findShare(sourceId, shares);
  if (!share) throw new CodedError('BACKSEAT_NOT_SHARED', 'nobody shares this source');
  letAskForScreen(page);
  showNext(page, { id: sourceId, name: share.state.sourceName });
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

async function findShare(
  sourceId: string,
  shares: readonly SharedSource[],
): Promise<SharedSource | undefined> {
  const named = shares.find((share) => share.sourceId === sourceId);
  if (named) return named;
  const sources = await listSources({ thumbnails: false });
  const source = sources.find(({ id }) => id === sourceId);
  const lost = shares.find(
    (share) => source?.name === share.state.sourceName && share.sourceId.startsWith(source.kind),
  );
  // Its window was closed, and is back as another: whatever she does there is meant for this one.
  if (lost) lost.sourceId = sourceId;
  return lost;
}
