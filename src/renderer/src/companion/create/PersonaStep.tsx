import { useState } from 'react';
import { KNOWLEDGE_COMPACT_SUGGEST_BYTES } from '#shared/limits';
import { FullscreenTextField } from '../../components/FullscreenTextField';
import { Row } from '../../components/Row';
import { Toggle } from '../../components/Toggle';
import { useT } from '../../i18n/lang';
import { ExpansionProgress } from '../expansion/ExpansionProgress';
import { CompactKnowledgeModal } from '../knowledge/CompactKnowledgeModal';
import { bytesOf, kilobytes } from '../knowledge/sizes';
import styles from './AddCharacterScreen.module.css';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function PersonaStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { answers, answer, busy, progress, status, create } = creation;
  const [asking, setAsking] = useState(false);
  const bytes = bytesOf(answers.files);

  const label = () => {
    if (creation.isStored && !busy) return t('Continue');
    if (!busy) return t('Create');
    return answers.expand ? t('Generating…') : t('Saving…');
  };
  const decide = (compact: boolean) => {
    setAsking(false);
    void create(compact);
  };
  return (
    <Question
      creation={creation}
      title={t('Who are they?')}
      hint={t('Describe your companion in as much detail as you like.')}
      nextLabel={label()}
      nextKind="accent"
      nextDisabled={!answers.source.trim()}
      onNext={() =>
        bytes > KNOWLEDGE_COMPACT_SUGGEST_BYTES && !creation.isStored
          ? setAsking(true)
          : void create()
      }
    >
      <FullscreenTextField
        aria-label={t('Persona source')}
        placeholder={t('Describe your character.')}
        modalTitle={t('Describe your character.')}
        disabled={busy || creation.isStored}
        value={answers.source}
        onChange={(source) => answer({ source })}
      />
      <Row
        label={<b>{t('Expand my prompt')}</b>}
        tip={t(
          'Let AI build on what you wrote, keeping your details and adding structure. Off uses your text exactly as written.',
        )}
        tipLabel={t('About Expand my prompt')}
      >
        <Toggle
          aria-label={t('Expand my prompt')}
          disabled={busy || creation.isStored}
          on={answers.expand}
          onChange={(expand) => answer({ expand })}
        />
      </Row>
      {progress && <ExpansionProgress {...progress} summoning />}
      <p role="status" className={styles.size}>
        {status}
      </p>
      {asking && (
        <CompactKnowledgeModal
          totalKb={kilobytes(bytes)}
          onKeep={() => decide(false)}
          onCompact={() => decide(true)}
          onCancel={() => setAsking(false)}
        />
      )}
    </Question>
  );
}
