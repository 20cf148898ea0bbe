import { ipcRenderer } from 'electron';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import { SAFE_MODE_COPY } from '#shared/i18n/mainTexts';
import { IpcChannel } from '#shared/ipc/contract';
import { type SafeModeAction, SafeModeChannel } from '#shared/ipc/safeMode';

// The safe-mode page has no script of its own, so this preload script controls it.

type Copy = (typeof SAFE_MODE_COPY)['en'];
type Tone = 'good' | 'bad';

const CHECK_TIMEOUT_MS = 30_000;
const RESTART_STUCK_MS = 20_000;

window.addEventListener('DOMContentLoaded', () => {
  const { language, version = '', packaged } = document.body.dataset;
  const copy = SAFE_MODE_COPY[normalizeUiLanguage(language)];
  wireRemedies(copy);
  if (packaged !== undefined) wireUpdates(copy, version);
});

async function act(name: SafeModeAction): Promise<boolean> {
  try {
    return (await ipcRenderer.invoke(SafeModeChannel.action, name)).ok;
  } catch {
    return false;
  }
}

function wireRemedies(copy: Copy): void {
  const [normalStart, reset, confirmReset, keep, openLogs] = [
    button('normal-start'),
    button('reset'),
    button('confirm-reset'),
    button('keep'),
    button('open-logs'),
  ];
  const confirmation = element('confirmation');
  const outcome = element('outcome');

  const ask = (open: boolean) => {
    confirmation.hidden = !open;
    reset.disabled = open;
    (open ? keep : reset).focus();
    if (open) confirmation.scrollIntoView({ block: 'nearest' });
  };

  normalStart.onclick = async () => {
    normalStart.disabled = true;
    normalStart.disabled = await act('normal-start');
  };
  reset.onclick = () => ask(true);
  keep.onclick = () => ask(false);
  confirmReset.onclick = async () => {
    confirmReset.disabled = true;
    const done = await act('reset-settings');
    confirmReset.disabled = false;
    ask(false);
    say(outcome, done ? copy.resetDone : copy.resetError, done ? 'good' : 'bad');
  };
  openLogs.onclick = async () => {
    say(outcome, '');
    if (!(await act('open-logs'))) say(outcome, copy.openLogsError, 'bad');
  };
}

type Offer = 'check' | 'download' | 'install';
type UpdateState =
  'checking' | 'none' | 'available' | 'downloading' | 'ready' | 'installing' | 'error' | 'timeout';

/** The state while an action runs, and the one after it failed. */
const OFFERS: Record<Offer, { doing: UpdateState; failed: UpdateState }> = {
  check: { doing: 'checking', failed: 'error' },
  download: { doing: 'downloading', failed: 'error' },
  install: { doing: 'installing', failed: 'ready' },
};

interface Shown {
  text: keyof Copy;
  tone?: Tone;
  offer?: Offer;
  /** The state after this time, if nothing has happened. */
  late?: readonly [ms: number, next: UpdateState];
}

const UPDATE_STATES: Record<UpdateState, Shown> = {
  checking: { text: 'checking', offer: 'check', late: [CHECK_TIMEOUT_MS, 'timeout'] },
  none: { text: 'upToDate', tone: 'good', offer: 'check' },
  available: { text: 'available', offer: 'download' },
  downloading: { text: 'downloading' },
  ready: { text: 'ready', tone: 'good', offer: 'install' },
  installing: { text: 'installing', late: [RESTART_STUCK_MS, 'ready'] },
  error: { text: 'updateError', tone: 'bad', offer: 'check' },
  timeout: { text: 'checkTimeout', tone: 'bad', offer: 'check' },
};

function wireUpdates(copy: Copy, runningVersion: string): void {
  const status = element('update-status');
  const remedy = button('update');
  const bar = element('update-progress') as HTMLProgressElement;
  let state: UpdateState;
  let timer: number | undefined;

  function show(next: UpdateState, value = ''): void {
    state = next;
    clearTimeout(timer);
    const { text, tone, offer, late } = UPDATE_STATES[next];
    if (late) timer = window.setTimeout(show, ...late);
    say(
      status,
      copy[text].replace(/\{[vp]\}/, () => value),
      tone,
    );
    bar.hidden = next !== 'downloading';
    bar.value = Number(value) || 0;
    remedy.hidden = !offer;
    remedy.disabled = next === 'checking';
    if (!offer) return;
    remedy.textContent = copy[offer];
    remedy.onclick = () => take(offer);
  }

  async function take(offer: Offer): Promise<void> {
    const { doing, failed } = OFFERS[offer];
    show(doing, '0');
    if (!(await act(offer)) && state === doing) show(failed);
  }

  const { app } = IpcChannel;
  const on = (channel: string, heard: (payload: Record<string, unknown>) => void) =>
    ipcRenderer.on(channel, (_event, payload) => heard(Object(payload)));
  on(app.updateChecking, () => show('checking'));
  on(app.updateNotAvailable, () => show('none', runningVersion));
  on(app.updateAvailable, ({ latestVersion }) =>
    show('available', typeof latestVersion === 'string' ? latestVersion : ''),
  );
  on(app.updateProgress, ({ percent }) => {
    const whole = Math.round(Number(percent) || 0);
    show('downloading', String(Math.min(Math.max(whole, 0), 100)));
  });
  on(app.updateDownloaded, ({ forced }) => show(forced === true ? 'installing' : 'ready'));
  on(app.updateError, () => {
    if (state !== 'ready' && state !== 'installing') show('error');
  });

  void take('check');
}

function say(line: HTMLElement, text: string, tone?: Tone): void {
  line.textContent = text;
  line.dataset.tone = tone ?? '';
}

function element(id: string): HTMLElement {
  const found = document.getElementById(id);
  if (!found) throw new Error(`The page has no #${id}`);
  return found;
}

const button = (id: string) => element(id) as HTMLButtonElement;
