import { app, type BrowserWindow, Notification } from 'electron';
import { normalizeUiLanguage, type UiLanguage } from '#shared/i18n/languages';
import { IpcChannel } from '#shared/ipc/contract';
import { formatUsd } from '#shared/usage/format';
import type { SpendAlert } from '#shared/usage/spendAlert';
import { loadConfig } from '../../config/store';
import { profileCheck } from '../../profile/barrier';
import { loggerFor } from '../../service/log';
import { windowNamed } from '../../windows/named';
import { pushToAll } from '../../windows/push';
import { revealMainWindow } from '../../windows/reveal';

const log = loggerFor('kez/cap-notice');

const PENDING_SPEND_ALERT_TTL_MS = 24 * 60 * 60_000;

/** The texts of the system's notification. */
const NOTICE: Readonly<Record<UiLanguage, { title: string; body: string }>> = {
  en: { title: 'Spend alert', body: 'Your own key spend passed {amount} this month.' },
  zh: { title: '花费提醒', body: '本月你自己密钥的花费已超过 {amount}。' },
  ja: { title: '費用アラート', body: '今月の自分のキーでの費用が{amount}を超えました。' },
  ru: {
    title: 'Оповещение о расходах',
    body: 'Расходы по твоему ключу в этом месяце превысили {amount}.',
  },
  'pt-BR': {
    title: 'Alerta de gastos',
    body: 'O gasto com sua própria chave passou de {amount} este mês.',
  },
  es: { title: 'Alerta de gasto', body: 'El gasto con tu propia clave superó {amount} este mes.' },
  it: {
    title: 'Avviso di spesa',
    body: 'La spesa con la tua chiave ha superato {amount} questo mese.',
  },
};

/** The last alert that the user hasn't confirmed, for windows that open later. */
let pending: { alert: SpendAlert; isStillOpen: () => boolean; since: number } | undefined;
/** Kept in a variable, because a click does nothing once the notification is garbage-collected. */
let notification: Notification | undefined;

/** Shows the alert in every window, and as a notification if the main window isn't in front. */
export async function noticeSpendAlert(alert: SpendAlert): Promise<void> {
  pending = { alert, isStillOpen: profileCheck(), since: Date.now() };
  pushToAll(IpcChannel.usage.spendAlert, alert);
  const window = windowNamed('main');
  if (window && isInFront(window)) return;
  requestAttention(window);
  if (!Notification.isSupported()) {
    log.info('spend_alert: OS notifications not supported here');
    return;
  }
  const language = normalizeUiLanguage((await loadConfig()).ui_language);
  const { title, body } = NOTICE[language];
  notification = new Notification({
    title,
    body: body.replace('{amount}', () => formatUsd(alert.limitUsd, language)),
  });
  notification.on('click', () => revealMainWindow('notice'));
  notification.on('failed', (_event, error) => log.warn(`notification failed: ${error}`));
  notification.show();
  log.info('spend_alert: OS notification posted');
}

export function pendingSpendAlert(): SpendAlert | null {
  if (pending && Date.now() - pending.since > PENDING_SPEND_ALERT_TTL_MS) pending = undefined;
  return pending?.isStillOpen() ? pending.alert : null;
}

export function ackSpendAlert(): void {
  pending = undefined;
}

const isInFront = (window: BrowserWindow) =>
  window.isVisible() && !window.isMinimized() && window.isFocused();

function requestAttention(window: BrowserWindow | undefined): void {
  if (process.platform === 'darwin') {
    app.dock?.bounce('informational');
  } else if (process.platform === 'win32' && window) {
    window.once('focus', () => window.flashFrame(false));
    window.flashFrame(true);
  }
}
