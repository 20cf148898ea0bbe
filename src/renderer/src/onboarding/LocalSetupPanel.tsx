import { useEffect, useEffectEvent, useState } from 'react';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import { kez } from '../link/kez';
import { ChatgptKeyStep } from './ChatgptKeyStep';
import { KeyStep } from './KeyStep';
import type { KeyDoubt } from './keyProbe';
import { ModelStep } from './ModelStep';
import { SttStep, TtsStep } from './SpeechSteps';
import type { OwnModel } from './setUp';

export type LocalStep = 'key' | 'model' | 'stt' | 'tts';

interface LocalSetupPanelProps {
  onStep: (step: LocalStep) => void;
  /** Called when the user postpones the choice of speech engines. */
  onDecideLater: () => void;
  onBack: () => void;
  onDone: (model: OwnModel) => void;
}

/** Lets the user set up a model of their own for the companions. */
export function LocalSetupPanel(props: LocalSetupPanelProps) {
  const { onStep, onDecideLater, onBack, onDone } = props;
  const [step, setStep] = useState<LocalStep>('key');
  const [provider, setProvider] = useState<ProviderKind>('anthropic');
  const [key, setKey] = useState('');
  const [model, setModel] = useState(DEFAULT_MODELS.anthropic);
  const [doubt, setDoubt] = useState<KeyDoubt>();
  const [hasElevenKey, setElevenKey] = useState(false);
  const [stt, setStt] = useState<OwnModel['stt']>();
  useEffect(() => {
    kez.voiceElevenKeyStatus().then(
      ({ present }) => setElevenKey(present),
      () => {},
    );
  }, []);

  const reportStep = useEffectEvent(onStep);
  useEffect(() => reportStep(step), [step]);

  const chooseProvider = (next: ProviderKind) => {
    setProvider(next);
    // Ollama needs no key, and must not get another provider's.
    if (next === 'ollama') setKey('');
  };
  const openModelStep = (model: string, doubt?: KeyDoubt) => {
    setModel(model);
    setDoubt(doubt);
    setStep('model');
  };

  const speech = { hasElevenKey, onElevenKey: () => setElevenKey(true) };
  if (step === 'tts') {
    return (
      <TtsStep
        {...speech}
        onBack={() => setStep('stt')}
        onPick={(voices) => {
          if (!voices) onDecideLater();
          onDone({
            provider,
            model: model.trim(),
            stt,
            voices,
            doubt,
          });
        }}
      />
    );
  }
  if (step === 'stt') {
    return (
      <SttStep
        {...speech}
        onBack={() => setStep('model')}
        onPick={(engine) => {
          if (!engine) onDecideLater();
          setStt(engine);
          setStep('tts');
        }}
      />
    );
  }
  if (step === 'model') {
    return (
      <ModelStep
        provider={provider}
        model={model}
        setModel={setModel}
        onBack={() => setStep('key')}
        onNext={() => setStep('stt')}
      />
    );
  }
  if (provider === 'chatgpt') {
    return <ChatgptKeyStep onProvider={chooseProvider} onReady={openModelStep} onBack={onBack} />;
  }
  return (
    <KeyStep
      provider={provider}
      onProvider={chooseProvider}
      value={key}
      onChange={setKey}
      onBack={onBack}
      onReady={(doubt) => openModelStep(DEFAULT_MODELS[provider], doubt)}
    />
  );
}
