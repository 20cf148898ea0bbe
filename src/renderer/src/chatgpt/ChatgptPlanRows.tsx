import type { ReactNode } from 'react';
import { activeChatgptAccount, type ChatgptSignInOptions, chatgptReady } from '#shared/chatgpt';
import { Button } from '../components/Button';
import { InfoTip } from '../components/HoverTip';
import { Row } from '../components/Row';
import { StatusLine } from '../components/StatusLine';
import { useT } from '../i18n/lang';
import { ChatgptAccounts } from './ChatgptAccounts';
import { ChatgptLogo } from './ChatgptLogo';
import styles from './ChatgptPlanRows.module.css';
import { ContinueWithChatGPTButton } from './ContinueWithChatGPTButton';
import {
  cancelChatgptSignIn,
  clearChatgptLimit,
  signInToChatgpt,
  signOutOfChatgpt,
  useChatgptStore,
} from './chatgptStore';
import { openChatgptUsage } from './openChatgptUsage';
import { BLOCK_TEXTS, chatgptPlanDisclosure, signInFailureText } from './planTexts';

interface ChatgptPlanRowsProps {
  /** The companions use the plan. */
  active: boolean;
  /** Lets the companions use the plan, after a sign-in if necessary. */
  onUsePlan: () => void | Promise<void>;
  /** Shows only the button, for places that already explain the plan. */
  compact?: boolean;
}

/** Connects ChatGPT accounts, and shows problems that keep them from answering. */
export function ChatgptPlanRows({ active, onUsePlan, compact = false }: ChatgptPlanRowsProps) {
  const t = useT();
  const status = useChatgptStore((state) => state.status);
  const signingIn = status?.signingIn ?? false;
  const account = activeChatgptAccount(status);

  const signIn = async (options?: ChatgptSignInOptions) => {
    const result = await signInToChatgpt(options);
    if (result?.ok && !active) await onUsePlan();
  };
  const connect = (options?: ChatgptSignInOptions) => (
    <ContinueWithChatGPTButton busy={signingIn} onClick={() => void signIn(options)} />
  );

  const another = (
    <div className={styles.more}>
      <Button
        kind="secondary"
        size="sm"
        disabled={signingIn}
        onClick={() => void signIn({ accountId: null })}
      >
        {t('Add account')}
      </Button>
    </div>
  );

  if (!active) {
    const action = chatgptReady(status) ? (
      <Button kind="accent" onClick={() => void onUsePlan()}>
        {t('Use ChatGPT plan')}
      </Button>
    ) : (
      connect()
    );
    return (
      <>
        {compact ? (
          <div className={styles.action}>{action}</div>
        ) : (
          <Row label={<AboutPlan>{t('Use your ChatGPT plan')}</AboutPlan>}>{action}</Row>
        )}
        <SigningIn />
        <Notices />
      </>
    );
  }

  if (!account?.signedIn) {
    return (
      <>
        <p className={styles.note}>
          {account
            ? t('Your ChatGPT sign-in ended. Continue with ChatGPT to sign in again.')
            : t('Sign in with your ChatGPT account to use your plan in Kez. No API key needed.')}
        </p>
        <div className={styles.action}>{connect(account && { accountId: account.id })}</div>
        <SigningIn />
        <Notices />
        <ChatgptAccounts onSignIn={signIn} />
        {account && another}
      </>
    );
  }

  const { id, label, planEnabled } = account;
  return (
    <>
      <Row
        label={
          <AboutPlan>
            {planEnabled && <ChatgptLogo size={16} />}
            {planEnabled ? t('Using ChatGPT plan') : t('ChatGPT account')}
          </AboutPlan>
        }
        value={
          <span className={styles.address} data-tip={label}>
            {label}
          </span>
        }
      >
        {planEnabled && (
          <Button kind="quiet" size="sm" onClick={openChatgptUsage}>
            {t('Manage usage')}
          </Button>
        )}
        <Button
          kind="secondary"
          size="sm"
          disabled={signingIn}
          onClick={() => void signOutOfChatgpt(id)}
        >
          {t('Sign out')}
        </Button>
      </Row>
      {!planEnabled && (
        <Trouble
          text={t(
            'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.',
          )}
        >
          <Button
            kind="accent"
            disabled={signingIn}
            onClick={() => void signIn({ accountId: id, enablePlan: true })}
          >
            {t('Turn on ChatGPT plan')}
          </Button>
        </Trouble>
      )}
      {status?.usageLimited && (
        <Trouble text={t('Usage limit reached. Requests are paused.')}>
          <TryAgain />
        </Trouble>
      )}
      {status?.blockedCode && (
        <Trouble text={t(BLOCK_TEXTS[status.blockedCode])}>
          {status.blockedCode === 'CHATGPT_AUTH_REJECTED' ? (
            connect({ accountId: id })
          ) : (
            <TryAgain />
          )}
        </Trouble>
      )}
      <SigningIn />
      <Notices />
      <ChatgptAccounts onSignIn={signIn} />
      {another}
    </>
  );
}

const AboutPlan = ({ children }: { children: ReactNode }) => {
  const t = useT();
  return (
    <span className={styles.label}>
      {children}
      <InfoTip label={t('About the ChatGPT plan')} text={chatgptPlanDisclosure(t)} />
    </span>
  );
};

/** A problem, with buttons to fix it. */
const Trouble = ({ text, children }: { text: string; children: ReactNode }) => (
  <div className={styles.trouble}>
    <StatusLine state="failed">{text}</StatusLine>
    {children}
  </div>
);

function TryAgain() {
  const t = useT();
  return (
    <Button kind="secondary" size="sm" onClick={() => void clearChatgptLimit()}>
      {t('Try again')}
    </Button>
  );
}

function SigningIn() {
  const t = useT();
  if (!useChatgptStore((state) => state.status?.signingIn)) return null;
  return (
    <div className={styles.waiting}>
      <StatusLine state="working">
        {t('Finish signing in with ChatGPT in your browser.')}
      </StatusLine>
      <Button kind="quiet" size="sm" onClick={cancelChatgptSignIn}>
        {t('Cancel')}
      </Button>
    </div>
  );
}

function Notices() {
  const t = useT();
  const { signInError, signOutUnconfirmed } = useChatgptStore();
  const failure = signInError && signInFailureText(signInError, t);
  return (
    <>
      {failure && <StatusLine state="failed">{failure}</StatusLine>}
      {signOutUnconfirmed && (
        <StatusLine state="warning">
          {t(
            'Signed out on this device, but Kez could not confirm the sign-out with ChatGPT. To be sure, disconnect Kez in your ChatGPT settings.',
          )}
        </StatusLine>
      )}
    </>
  );
}
