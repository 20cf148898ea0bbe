import { useEffect, useState } from 'react';
import { activeChatgptAccount, type ChatgptSignInOptions, chatgptReady } from '#shared/chatgpt';
import { type ProviderKind, pickDefaultChatgptModel } from '#shared/models';
import { ContinueWithChatGPTButton } from '../chatgpt/ContinueWithChatGPTButton';
import {
  cancelChatgptSignIn,
  followChatgpt,
  signInToChatgpt,
  useChatgptStore,
} from '../chatgpt/chatgptStore';
import { signInFailureText } from '../chatgpt/planTexts';
import { Button } from '../components/Button';
import { ProviderSelect } from '../components/ProviderSelect';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import styles from './Panel.module.css';

interface ChatgptKeyStepProps {
  onProvider: (provider: ProviderKind) => void;
  onBack: () => void;
  /** Called when an account's plan can be used, with the initial model. */
  onReady: (model: string) => void;
}

/** Connects the user's ChatGPT account instead of asking for a key. */
export function ChatgptKeyStep({ onProvider, onBack, onReady }: ChatgptKeyStepProps) {
  const t = useT();
  const { status, signInError } = useChatgptStore();
  const [isBusy, setBusy] = useState(false);
  const [isPlanOff, setPlanOff] = useState(false);
  useEffect(() => followChatgpt(), []);
  // If the user switches to another provider, cancel the sign-in.
  useEffect(() => {
    if (isBusy) return cancelChatgptSignIn;
  }, [isBusy]);

  const account = activeChatgptAccount(status);
  const finish = () => {
    const models = useChatgptStore.getState().status?.models ?? [];
    onReady(pickDefaultChatgptModel(models.map(({ slug }) => slug)));
  };
  const signIn = async (options?: ChatgptSignInOptions) => {
    if (isBusy) return;
    setBusy(true);
    setPlanOff(false);
    const result = await signInToChatgpt(options);
    setBusy(false);
    if (result?.ok && result.planEnabled) finish();
    else if (result?.ok) setPlanOff(true);
  };
  const failure = signInError && signInFailureText(signInError, t);

  return (
    <div className={styles.panel}>
      <h2>{t('Pick your model provider.')}</h2>
      <ProviderSelect value="chatgpt" onChange={onProvider} />
      <p className={styles.note}>
        {t(
          'Complete eligible AI requests in this app with usage included in your ChatGPT plan or credits balance.',
        )}
      </p>
      {chatgptReady(status) && account ? (
        <>
          <p>{t('Signed in as {name}.', { name: account.label })}</p>
          <Button kind="accent" size="lg" fullWidth onClick={finish}>
            {t('Continue')}
          </Button>
        </>
      ) : isPlanOff ? (
        <>
          <p className={styles.error} role="alert">
            {t(
              'ChatGPT plan use was not turned on when you signed in, so Kez cannot use your plan yet.',
            )}
          </p>
          <Button
            kind="accent"
            size="lg"
            fullWidth
            busy={isBusy}
            onClick={() => void signIn({ accountId: status?.activeId ?? null, enablePlan: true })}
          >
            {t('Turn on ChatGPT plan')}
          </Button>
        </>
      ) : (
        <ContinueWithChatGPTButton
          fullWidth
          format="black"
          busy={isBusy}
          onClick={() => void signIn()}
        />
      )}
      {isBusy && (
        <p className={styles.note} role="status">
          {t('Finish signing in with ChatGPT in your browser.')}
        </p>
      )}
      {!isBusy && failure && (
        <p className={styles.error} role="alert">
          {failure}
        </p>
      )}
      {isBusy ? (
        <TextButton onClick={cancelChatgptSignIn}>{t('Cancel sign-in')}</TextButton>
      ) : (
        <TextButton onClick={onBack}>{t('Back')}</TextButton>
      )}
    </div>
  );
}
