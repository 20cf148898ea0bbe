import { type ReactNode, useState } from 'react';
import { documentLanguage, UI_LANGUAGE_SHORT, UI_LANGUAGES } from '#shared/i18n/languages';
import { Button } from '../components/Button';
import { CloseIcon, LanguageIcon, VolumeIcon, VolumeOffIcon } from '../components/icons';
import { Slider } from '../components/Slider';
import { useLangStore, useT } from '../i18n/lang';
import { changeConfig } from '../stores/changeConfig';
import styles from './CornerControls.module.css';
import type { VoicePrefs } from './volume';

export interface CornerControlsProps {
  prefs: VoicePrefs;
  onPrefs: (prefs: VoicePrefs) => void;
  closeLabel: string;
  /** Missing if the scene can't be closed. */
  onClose?: () => void;
}

interface CornerProps extends CornerControlsProps {
  /** The pointer has left the controls, so the scene gets the focus back. */
  onLeave: () => void;
}

/** Volume, language and a close button, for scenes without a title strip. */
export function CornerControls({ prefs, onPrefs, closeLabel, onClose, onLeave }: CornerProps) {
  const t = useT();
  const { lang, setLang } = useLangStore();
  const [open, setOpen] = useState<'volume' | 'language' | null>(null);
  const { volume, muted } = prefs;

  const item = (name: NonNullable<typeof open>, button: ReactNode, popup: ReactNode) => (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside also works without hovering
    <div
      className={styles.item}
      onPointerEnter={() => setOpen(name)}
      onPointerLeave={() => setOpen((now) => (now === name ? null : now))}
      onFocus={({ target }) => {
        if (name === 'volume' && target.matches(':focus-visible')) setOpen(name);
      }}
      onBlur={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget)) setOpen((now) => (now === name ? null : now));
      }}
      onKeyDown={(event) => event.key === 'Escape' && setOpen(null)}
    >
      {button}
      {open === name && <div className={styles.popup}>{popup}</div>}
    </div>
  );

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only stops clicks from reaching the scene
    // biome-ignore lint/a11y/useKeyWithClickEvents: the scene ignores keys pressed on a button
    <div
      className={styles.corner}
      onClick={(event) => event.stopPropagation()}
      // Keep the focus in the scene on a click. Only sliders need it.
      onMouseDown={(event) => {
        if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
      }}
      onPointerLeave={({ currentTarget }) => {
        if (currentTarget.querySelector('input:focus:not(:focus-visible)')) onLeave();
      }}
    >
      {item(
        'volume',
        <Button
          kind="quiet"
          icon={muted ? <VolumeOffIcon /> : <VolumeIcon />}
          aria-label={muted ? t('Unmute sound') : t('Mute sound')}
          title=""
          onClick={() => onPrefs({ volume, muted: !muted })}
        />,
        <Slider
          vertical
          label={t('Volume')}
          min={0}
          max={1}
          step={0.05}
          value={muted ? 0 : volume}
          onChange={(volume) => onPrefs({ volume, muted: false })}
        />,
      )}
      {item(
        'language',
        <Button
          kind="quiet"
          icon={<LanguageIcon />}
          aria-label={t('Language')}
          aria-expanded={open === 'language'}
          title=""
          // A mouse has already opened the list by hovering.
          onClick={({ detail }) => setOpen(!detail && open === 'language' ? null : 'language')}
        />,
        UI_LANGUAGES.map((language) => (
          <button
            key={language}
            type="button"
            lang={documentLanguage(language)}
            aria-current={language === lang || undefined}
            onClick={() => {
              setOpen(null);
              if (language === lang) return;
              void setLang(language);
              changeConfig({ ui_language: language }).catch(() => {});
            }}
          >
            {UI_LANGUAGE_SHORT[language]}
          </button>
        )),
      )}
      {onClose && (
        <Button kind="quiet" icon={<CloseIcon />} aria-label={closeLabel} onClick={onClose} />
      )}
    </div>
  );
}
