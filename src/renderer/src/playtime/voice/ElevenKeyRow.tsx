import { useT } from '../../i18n/lang';
import { VoiceKeyRow } from './VoiceKeyRow';

export function ElevenKeyRow({ isOptional = false }: { isOptional?: boolean }) {
  const t = useT();
  return (
    <VoiceKeyRow
      service="eleven"
      label={t('ElevenLabs key')}
      placeholder={t('Your ElevenLabs key')}
      changeLabel={t('Change key')}
      isOptional={isOptional}
      {...(isOptional && {
        tip: t(
          "Only for voices in your own ElevenLabs account. Kez's voices and voice recognition keep running on Kez Cloud and never use this key.",
        ),
        tipLabel: t('About the ElevenLabs key'),
      })}
    />
  );
}
