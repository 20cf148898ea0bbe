import { UI_LANGUAGE_NATIVE_NAMES, UI_LANGUAGES, type UiLanguage } from '#shared/i18n/languages';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { Select } from '../components/Select';
import { uiLanguage, useLangStore, useT } from '../i18n/lang';
import { savePreferences } from '../stores/preferences';

const LANGUAGES = UI_LANGUAGES.map((value) => ({
  value,
  label: UI_LANGUAGE_NATIVE_NAMES[value],
  lang: value,
}));

export function LanguageGroup() {
  const t = useT();
  const { lang, setLang } = useLangStore();

  async function choose(next: UiLanguage): Promise<void> {
    await setLang(next);
    const isSaved = await savePreferences({ ui_language: next });
    if (!isSaved && uiLanguage() === next) await setLang(lang);
  }

  return (
    <Group title={t('Language')}>
      <Row
        label={t('App language')}
        tip={
          lang === 'zh'
            ? t(
                'Switches the whole app to this language. Companions you create while it is on speak it too.',
              )
            : t('Switches the whole app to this language.')
        }
        tipLabel={t('About the app language')}
      >
        <Select
          aria-label={t('App language')}
          value={lang}
          options={LANGUAGES}
          onChange={(next) => void choose(next)}
        />
      </Row>
    </Group>
  );
}
