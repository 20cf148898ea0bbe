import { setTimeout as sleep } from 'node:timers/promises';
import { loggerFor } from '../../service/log';
import { windowNamed } from '../../windows/named';
import { revealMainWindow } from '../../windows/reveal';
import { noticeSpendAlert } from './spendNotice';

/** Shows the spend alert to developers who ask for it, without any money spent. */
export async function rehearseSpendAlert(): Promise<void> {
  const { env } = process;
  const requestedNotice = env.KEZ_DEV_CAP_NOTICE?.trim();
  if (requestedNotice !== 'spend') return;
  const log = loggerFor('kez/cap-notice');
  await sleep(Number(env.KEZ_DEV_CAP_NOTICE_DELAY_MS) || 8000);
  log.info(`dev trigger: ${requestedNotice}`);
  const window = windowNamed('main');
  if (env.KEZ_DEV_CAP_NOTICE_HIDE === '1' && window) {
    window.hide();
    setTimeout(() => {
      log.info('dev trigger: reveal (as a notification click)');
      revealMainWindow('notice');
    }, Number(env.KEZ_DEV_CAP_NOTICE_REVEAL_MS) || 6000);
  }
  await noticeSpendAlert({ limitUsd: 5, spendMonthUsd: 5.12 });
}
