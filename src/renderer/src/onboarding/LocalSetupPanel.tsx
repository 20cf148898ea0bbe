import { useEffect, useEffectEvent, useState } from 'react';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import { ChatgptKeyStep } from './ChatgptKeyStep';
import { KeyStep } from './KeyStep';
import { ModelStep } from './ModelStep';
import type { OwnModel } from './setUp';

export type LocalStep = 'key' | 'model';

interface LocalSetupPanelProps {
  onStep: (step: LocalStep) => void;
  onBack: () => void;
  onDone: (model: OwnModel) => void;
}

/** Lets somebody bring the model along that their companions think with. */
export function LocalSetupPanel({ onStep, onBack, onDone }: LocalSetupPanelProps) {
  const [step, setStep] = useState<LocalStep>('key');
  const [provider, setProvider] = useState<ProviderKind>('anthropic');
  const [key, setKey] = useState('');
  const [model, setModel] = useState(DEFAULT_MODELS.anthropic);
  const [isDoubtful, setDoubtful] = useState(false);

  const tell = useEffectEvent(onStep);
  useEffect(() => tell(step), [step]);

  const chooseProvider = (next: ProviderKind) => {
    setProvider(next);
    // It needs none, and shall get nobody else's.
    if (next === 'ollama') setKey('');
  };
  const goOn = (model: string, doubtful = false) => {
    setModel(model);
    setDoubtful(doubtful);
    setStep('model');
  };

  if (step === 'model') {
    return (
      <ModelStep
        {...{ provider, model, setModel }}
        onBack={() => setStep('key')}
        onNext={() =>
          onDone({ provider, model: model.trim(), ...(isDoubtful && { skipGeneration: true }) })
        }
      />
    );
  }
  if (provider === 'chatgpt') {
    return <ChatgptKeyStep onProvider={chooseProvider} onReady={goOn} onBack={onBack} />;
  }
  return (
    <KeyStep
      provider={provider}
      onProvider={chooseProvider}
      value={key}
      onChange={setKey}
      onBack={onBack}
      onReady={(doubtful) => goOn(DEFAULT_MODELS[provider], doubtful)}
    />
  );
}
