import { type ReactNode, useEffect, useState } from 'react';
import { Toast } from '../components/Toast';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import type { View } from '../stores/places';
import { useCalm, useCalmMoment } from '../tour/calm';
import { topLine } from './changelog';
import { UpdatePopup } from './UpdatePopup';
import {
  dismissToast,
  showWhatsNew,
  type UpdateFailure,
  type UpdatePopupState,
  useUpdateStore,
} from './updateStore';

const TOAST_MS = 10_000;
/** Screens on which a message doesn't interrupt the user. */
const CALM_VIEWS: View['kind'][] = [
  'awaken',
  'character',
  'chat',
  'credits',
  'home',
  'settings',
  'world',
];

/** Shows popups and notifications about new versions at a calm moment. */
export default function UpdateHost() {
  const popup = useUpdateStore((state) => state.popup);
  const toast = useUpdateStore((state) => state.toast);
  const failure = useUpdateStore((state) => state.failure);
  const [shown, setShown] = useState<UpdatePopupState | null>(null);
  const isDue = popup !== null && popup !== shown && popup.kind !== 'forced';
  useCalmMoment(isDue, useCalm(CALM_VIEWS), 0, () => setShown(popup));

  useEffect(() => {
    kez.getWhatsNew().then(
      (news) => {
        if (news && !useUpdateStore.getState().popup) showWhatsNew(news);
      },
      () => {},
    );
  }, []);

  return (
    <>
      {popup && !isDue && <UpdatePopup popup={popup} />}
      {toast && <UpdatedToast key={toast.version} {...toast} />}
      {failure && !toast && <FailedToast why={failure} />}
    </>
  );
}

function UpdatedToast({ version, changelog }: { version: string; changelog: string }) {
  const t = useT();
  const headline = topLine(changelog);
  return (
    <PassingToast title={t('Updated to Kez {version}', { version })}>
      {headline && <p>{headline}</p>}
    </PassingToast>
  );
}

function FailedToast({ why }: { why: UpdateFailure }) {
  const t = useT();
  if (why === 'place') {
    return (
      <PassingToast title={t("Kez can't update where it is")}>
        <p>{t('Quit Kez, move it to the Applications folder, and open it there.')}</p>
      </PassingToast>
    );
  }
  if (why === 'start') {
    return (
      <PassingToast title={t("The update couldn't be installed")}>
        <p>{t('Quit Kez, and open it again.')}</p>
      </PassingToast>
    );
  }
  return (
    <PassingToast title={t("The update couldn't be downloaded")}>
      <p>{t('Kez will try again automatically.')}</p>
    </PassingToast>
  );
}

function PassingToast(props: { title: string; children: ReactNode }) {
  useEffect(() => {
    const timer = setTimeout(dismissToast, TOAST_MS);
    return () => clearTimeout(timer);
  }, []);
  return <Toast {...props} onClose={dismissToast} />;
}
