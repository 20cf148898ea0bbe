import { useState } from 'react';
import type { Character } from '#shared/character';
import { Button } from '../../components/Button';
import { CopyButton } from '../../components/CopyButton';
import { Seg } from '../../components/Seg';
import { TextField } from '../../components/TextField';
import { useT } from '../../i18n/lang';
import { EditorBlock } from '../editing/EditorBlock';
import { useEditor } from '../editing/useEditor';
import { ExpansionProgress } from '../expansion/ExpansionProgress';
import { regenerateStoredPersona } from '../expansion/regenerateStoredPersona';
import { useExpansion } from '../expansion/useExpansion';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import styles from './PersonaRow.module.css';

/**
 * In "standard", the model expands a short text. In "advanced", the user writes the whole prompt.
 */
type Mode = 'standard' | 'advanced';

const modeOf = ({ metadata }: Character): Mode =>
  metadata.prompt_mode === 'advanced' ? 'advanced' : 'standard';

/** The companion's persona, as the model reads it. */
export function PersonaRow() {
  const t = useT();
  const { companion, access } = useProfile();
  const tip = t('The prompt that shapes how {name} talks and acts.', { name: companion.name });
  if (access.persona === 'edit') return <PersonaEditor tip={tip} />;
  return <ProfileRow row="persona" label={t('Persona')} tip={tip} value={t('Cast by Kez')} />;
}

function PersonaEditor({ tip }: { tip: string }) {
  const t = useT();
  const { companion } = useProfile();
  const { progress, expand } = useExpansion();
  const source = useEditor({
    section: 'persona',
    read: ({ persona }) => persona.source,
    write: (latest, text) => ({ ...latest, persona: { ...latest.persona, source: text } }),
    problem: (text) => (text.trim() ? null : t('Persona source cannot be empty.')),
    store: (text) =>
      expand((request) => regenerateStoredPersona(companion.id, text.trim(), request)),
    failure: t('Failed to regenerate.'),
    onlyKeeps: true,
  });
  const prompt = useEditor({
    section: 'persona_prompt',
    action: 'persona',
    read: ({ persona }) => persona.expanded,
    write: (latest, text) => ({
      ...latest,
      persona: { ...latest.persona, expanded: text },
      metadata: { ...latest.metadata, prompt_mode: 'advanced' },
    }),
    onlyKeeps: true,
  });
  // Return to the mode with unsaved changes.
  const [mode, setMode] = useState<Mode>(() => {
    if (prompt.dirty) return 'advanced';
    return source.dirty ? 'standard' : modeOf(companion);
  });
  const [asking, setAsking] = useState(false);
  const busy = source.busy || prompt.busy;

  async function regenerate(): Promise<void> {
    setAsking(false);
    if (!(await source.save())) return;
    prompt.discard();
    setMode('standard');
  }

  const choice = (
    <Seg<Mode>
      aria-label={t('Persona edit mode')}
      disabled={busy}
      value={mode}
      options={[
        { value: 'standard', label: t('Standard') },
        {
          value: 'advanced',
          label: t('Advanced'),
          disabled: source.dirty,
          tip: source.dirty ? t('Regenerate or discard your changes first') : undefined,
        },
      ]}
      onChange={(next) => (next === 'standard' && prompt.dirty ? setAsking(true) : setMode(next))}
    />
  );
  const frame = { row: 'persona', label: t('Persona'), tip, beside: choice } as const;

  if (mode === 'standard') {
    return (
      <EditorBlock
        {...frame}
        editor={source}
        hint={t('Regenerate to apply, or discard.')}
        saveLabel={t('Regenerate')}
        busyLabel={t('Regenerating…')}
        saveDisabled={!source.value.trim()}
      >
        <p className={styles.hint}>
          {t("A short description; the model expands it into the companion's voice and behavior.")}
        </p>
        <TextField
          multiline
          rows={5}
          aria-label={t('Persona source')}
          disabled={busy}
          value={source.value}
          onChange={source.change}
        />
        {progress && <ExpansionProgress {...progress} />}
      </EditorBlock>
    );
  }
  return (
    <EditorBlock
      {...frame}
      editor={{ ...prompt, busy, error: prompt.error ?? (prompt.dirty ? source.error : null) }}
      busyLabel={source.busy ? t('Regenerating…') : undefined}
    >
      {asking && (
        <div
          role="alertdialog"
          aria-label={t('Switch to standard mode')}
          className={styles.question}
        >
          <p>
            {t(
              'Switching to Standard regenerates the persona from your source, discarding your manual prompt edits. This uses one generation.',
            )}
          </p>
          <Button kind="quiet" size="sm" onClick={() => setAsking(false)}>
            {t('Keep editing')}
          </Button>
          <Button kind="secondary" size="sm" onClick={regenerate}>
            {t('Regenerate & switch')}
          </Button>
        </div>
      )}
      <div className={styles.hint}>
        <p>
          {t(
            'The exact prompt sent to the model each turn. Editing here overrides the standard framework (voice rules and all).',
          )}
        </p>
        <CopyButton text={prompt.value} aria-label={t('Copy')} />
      </div>
      <TextField
        multiline
        monospace
        rows={14}
        aria-label={t('Raw expanded prompt')}
        disabled={busy}
        value={prompt.value}
        onChange={prompt.change}
      />
      {progress && <ExpansionProgress {...progress} />}
    </EditorBlock>
  );
}
