import { useState } from 'react';
import { ProviderSelect } from '../../src/renderer/src/components/ProviderSelect';
import { QuestionShell } from '../../src/renderer/src/components/QuestionShell';
import { TextField } from '../../src/renderer/src/components/TextField';
import type { ProviderKind } from '../../src/shared/models';
import styles from './KitPage.module.css';

/** A series of questions. */
export function Questions() {
  const [step, setStep] = useState(0);
  const [name, setName] = useState('');
  const [provider, setProvider] = useState<ProviderKind>('mistral');
  const questions = [
    {
      title: 'What should they call you?',
      answer: <TextField aria-label="Name" value={name} onChange={setName} />,
    },
    {
      title: 'Which model provider?',
      hint: 'One that is no longer offered stays in the list.',
      answer: <ProviderSelect value={provider} exclude={['chatgpt']} onChange={setProvider} />,
    },
    {
      title: 'A long question, which goes on for as long as its translation into German does?',
      hint: 'It can wait.',
      answer: <TextField aria-label="More" multiline value={name} onChange={setName} />,
      skip: 'Skip',
    },
  ];
  const { title, hint, answer, skip } = questions[step] ?? {};
  return (
    <div className={styles.question}>
      <QuestionShell
        title={title ?? ''}
        hint={hint}
        backDisabled={step === 0}
        onBack={() => setStep(step - 1)}
        stepCount={questions.length}
        currentStep={step}
        secondaryLabel={skip}
        onSecondary={() => setStep(0)}
        nextDisabled={step === 0 && !name.trim()}
        onNext={() => setStep((step + 1) % questions.length)}
      >
        {answer}
      </QuestionShell>
    </div>
  );
}
