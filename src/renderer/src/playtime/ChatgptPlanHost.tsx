import { type ReactNode, useEffect } from 'react';
import { type ChatgptStatus, chatgptReady } from '#shared/chatgpt';
import { ChatgptLogo } from '../chatgpt/ChatgptLogo';
import { ContinueWithChatGPTButton } from '../chatgpt/ContinueWithChatGPTButton';
import {
  clearChatgptLimit,
  closeChatgptDialog,
  dismissChatgptWelcome,
  followChatgpt,
  signInToChatgpt,
  useChatgptStore,
} from '../chatgpt/chatgptStore';
import { openChatgptUsage } from '../chatgpt/openChatgptUsage';
import { useIsChatgptChosen } from '../chatgpt/useIsChatgptChosen';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { useDataStore } from '../stores/dataStore';
import { usePreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';
import { useIsFirstMoment } from '../tour/firstMomentStore';
import { useIsTouring } from '../tour/tutorialStore';
import styles from './ChatgptPlanHost.module.css';

/** Dialogs about the user's ChatGPT plan, on every screen. */
export default function ChatgptPlanHost() {
  const scope = useDataStore((state) => state.scope);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each profile has its own accounts
  useEffect(followChatgpt, [scope]);
  usePlanOffer();
  return <ChatgptDialog />;
}

/** After a sign-in with ChatGPT, asks once whether companions may use the plan. */
function usePlanOffer(): void {
  const ready = useChatgptStore((state) => chatgptReady(state.status));
  const account = useChatgptStore((state) => state.status?.activeId);
  const here = useUiStore(({ view }) => ['home', 'settings', 'credits'].includes(view.kind));
  // Wait for the end of the tour, because the offer is made only once.
  const isTouring = useIsTouring();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each account may have an offer
  useEffect(() => {
    if (!ready || !here || isTouring) return;
    inProfile(kez.takeChatgptPlanOffer()).then(
      (offered) => {
        if (!offered || usePreferences.getState().provider === 'chatgpt') return;
        useUiStore.getState().navigate({ kind: 'credits', tab: 'chatgpt', useChatgptPlan: true });
      },
      () => {},
    );
  }, [ready, here, isTouring, account]);
}

function ChatgptDialog() {
  const t = useT();
  const { status, limitDialog, blockDialog } = useChatgptStore();
  const isTouring = useIsTouring();
  const isFirstMoment = useIsFirstMoment();
  const isChosen = useIsChatgptChosen();
  if (limitDialog && status?.usageLimited) {
    return (
      <Interruption
        title={t('Usage limit reached')}
        text={t(
          "You've used the ChatGPT plan usage available to Kez for now. Check Manage usage to see when it resets. Kez pauses ChatGPT requests until then.",
        )}
      >
        <Button kind="quiet" onClick={() => void clearChatgptLimit()}>
          {t('Try again')}
        </Button>
        <Button onClick={openChatgptUsage}>{t('Manage usage')}</Button>
      </Interruption>
    );
  }
  if (blockDialog && blockDialog === status?.blockedCode) {
    if (blockDialog === 'CHATGPT_AUTH_REJECTED') return <SignInAgain status={status} />;
    return (
      <Interruption
        title={t('ChatGPT rejected the request')}
        text={t(
          "ChatGPT didn't accept the request Kez sent, so your companion stopped instead of retrying. Try again, or pick another AI option in Playtime.",
        )}
      >
        <Button kind="quiet" onClick={closeChatgptDialog}>
          {t('Close')}
        </Button>
        <Button onClick={() => void clearChatgptLimit()}>{t('Try again')}</Button>
      </Interruption>
    );
  }
  const hasTime = !isTouring && !isFirstMoment;
  const isWelcomeDue = isChosen && hasTime && chatgptReady(status) && !status?.welcomeSeen;
  return isWelcomeDue ? <Welcome /> : null;
}

interface InterruptionProps {
  title: string;
  text: string;
  /** Buttons for the user. */
  children: ReactNode;
}

const Interruption = ({ title, text, children }: InterruptionProps) => (
  <ModalShell title={title} tier="stacked" width={420} onClose={closeChatgptDialog}>
    <p className={styles.text}>{text}</p>
    <ModalFooter>{children}</ModalFooter>
  </ModalShell>
);

function SignInAgain({ status: { activeId, signingIn } }: { status: ChatgptStatus }) {
  const t = useT();
  const signIn = async () => {
    const result = await signInToChatgpt({ accountId: activeId });
    if (result?.ok) closeChatgptDialog();
  };
  return (
    <Interruption
      title={t('Sign in to ChatGPT again')}
      text={t(
        "ChatGPT didn't accept Kez's sign-in, even after renewing it. Sign in again to keep using your ChatGPT plan, or pick another AI option in Playtime.",
      )}
    >
      <Button kind="quiet" onClick={closeChatgptDialog}>
        {t('Cancel')}
      </Button>
      <ContinueWithChatGPTButton busy={signingIn} onClick={() => void signIn()} />
    </Interruption>
  );
}

function Welcome() {
  const t = useT();
  const title = t("You're using your ChatGPT plan");
  return (
    <ModalShell aria-label={title} tier="stacked" width={400}>
      <h2 className={styles.welcome}>
        <ChatgptLogo size={28} />
        {title}
      </h2>
      <p className={styles.text}>
        {sentences(
          t('Your companions now run on your ChatGPT plan.'),
          t("Eligible requests count toward your ChatGPT plan's usage or credits balance."),
        )}
      </p>
      <ModalFooter>
        <Button onClick={() => void dismissChatgptWelcome()}>{t('Got it')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}
