import { useEffect, useState } from 'react';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { PROVIDER_LABELS, type ProviderKind } from '#shared/models';
import { nameFromAccount } from '../account/profileSetUp';
import { readProfile } from '../account/readProfile';
import { ProviderSelect } from '../components/ProviderSelect';
import { QuestionShell } from '../components/QuestionShell';
import { TextField } from '../components/TextField';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useUser } from '../stores/authStore';
import { changeConfig } from '../stores/changeConfig';
import { useUiStore } from '../stores/uiStore';
import { KeyInput } from './KeyInput';
import styles from './Panel.module.css';

/** ChatGPT needs a sign-in instead of a key. */
const NO_CHATGPT = ['chatgpt'] as const;

/** The first run without the guide: only the necessary questions. */
export default function OnboardingScreen() {
  const t = useT();
  const { navigate } = useUiStore.getState();
  const isSignedIn = useUser() !== null;
  const [wantedStep, setStep] = useState(0);
  const step = isSignedIn ? 0 : wantedStep;
  const [name, setName] = useState('');
  const [provider, setProvider] = useState<ProviderKind>('anthropic');
  const [key, setKey] = useState('');
  const [error, setError] = useState('');
  const [isBusy, setBusy] = useState(false);

  useEffect(() => {
    void nameFromAccount().then((known) => setName((typed) => typed || known));
  }, []);

  const chooseProvider = (next: ProviderKind) => {
    setProvider(next);
    // Ollama needs no key, and must not get another provider's.
    if (next === 'ollama') setKey('');
  };

  const finish = async () => {
    setError('');
    setBusy(true);
    try {
      // Save the provider first: the key is stored for the current one, and deleted with a change.
      await changeConfig({
        preferred_name: name.trim(),
        ...(!isSignedIn && { provider }),
      });
      if (!isSignedIn && key.trim()) await kez.saveApiKey(key.trim());
      // Open the home screen even if the guide can't be added.
      kez.charsAddToLibrary(DEFAULT_CHARACTER_UUIDS.juk).then(readProfile, readProfile);
      kez.track('onboarding_completed', { path: 'legacy' });
      navigate({ kind: 'home' });
    } catch (reason) {
      setError(userFacingError(reason));
      setBusy(false);
    }
  };

  const isNamed = name.trim() !== '';
  const hasModel = key.trim() !== '' || provider === 'ollama';
  const openNextStep = () => (isSignedIn || step === 2 ? void finish() : setStep(step + 1));
  const pages = [
    {
      title: t('What should they call you?'),
      canContinue: isNamed,
      answer: (
        <TextField
          autoFocus
          aria-label={t('Name')}
          value={name}
          onChange={setName}
          onEnter={() => isNamed && !isBusy && openNextStep()}
        />
      ),
    },
    {
      title: t('Which model provider?'),
      canContinue: true,
      answer: <ProviderSelect value={provider} exclude={NO_CHATGPT} onChange={chooseProvider} />,
    },
    {
      title: t('Paste your {provider} API key.', { provider: t(PROVIDER_LABELS[provider]) }),
      canContinue: hasModel,
      answer: (
        <KeyInput
          label={t('API key')}
          invalid={error !== ''}
          placeholder="sk-ant-..."
          value={key}
          onChange={(text) => {
            setKey(text);
            setError('');
          }}
          onEnter={() => hasModel && !isBusy && openNextStep()}
        />
      ),
    },
  ];
  const page = pages[step];
  const isLast = isSignedIn || step === pages.length - 1;
  return (
    <QuestionShell
      title={page?.title ?? ''}
      stepCount={isSignedIn ? 1 : pages.length}
      currentStep={step}
      backDisabled={isSignedIn}
      onBack={() => (step === 0 ? navigate({ kind: 'auth-choice' }) : setStep(step - 1))}
      nextLabel={isLast ? t('Finish') : undefined}
      nextKind={isLast ? 'accent' : undefined}
      nextDisabled={!page?.canContinue}
      nextBusy={isBusy}
      onNext={openNextStep}
    >
      {page?.answer}
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
    </QuestionShell>
  );
}
