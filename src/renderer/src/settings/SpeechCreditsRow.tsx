import { type Message, msg } from '#shared/i18n/message';
import { Row } from '../components/Row';
import { TextButton } from '../components/TextButton';
import { fmtNodes } from '../i18n/fmtNodes';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

const APACHE = { name: 'Apache License 2.0', url: 'https://www.apache.org/licenses/LICENSE-2.0' };

interface Credit {
  text: Message;
  links: Readonly<Record<string, { name: string; url: string }>>;
}

/** Credits for the downloadable speech engines, as their licences require. */
const CREDITS: readonly Credit[] = [
  {
    text: msg('Recognition: SenseVoice-Small by FunAudioLLM (Alibaba), {licence}.'),
    links: {
      licence: {
        name: 'FunASR Model License',
        url: 'https://github.com/modelscope/FunASR/blob/main/MODEL_LICENSE',
      },
    },
  },
  {
    text: msg('English voice: trained on LibriTTS-R, {licence}, via Piper, converted to ONNX.'),
    links: {
      licence: { name: 'CC BY 4.0', url: 'https://creativecommons.org/licenses/by/4.0/' },
    },
  },
  {
    text: msg(
      'Chinese voice: trained on AISHELL-3 by Beijing Shell Shell Technology, {licence}, via icefall.',
    ),
    links: { licence: APACHE },
  },
  {
    text: msg('Kokoro voice: {model} by hexgrad, {licence}, converted by sherpa-onnx.'),
    links: {
      model: { name: 'Kokoro-82M', url: 'https://huggingface.co/hexgrad/Kokoro-82M' },
      licence: APACHE,
    },
  },
  {
    text: msg('Pronunciation: data from espeak-ng, {licence}.'),
    links: { licence: { name: 'GPL v3', url: 'https://www.gnu.org/licenses/gpl-3.0.html' } },
  },
];

export function SpeechCreditsRow() {
  const t = useT();
  const credits = CREDITS.map(({ text, links }) => {
    const nodes = Object.entries(links).map(([place, { name, url }]) => [
      place,
      <TextButton key={place} onClick={() => void kez.openExternal(url).catch(() => {})}>
        {name}
      </TextButton>,
    ]);
    return <p key={text}>{fmtNodes(t(text), Object.fromEntries(nodes))}</p>;
  });
  return <Row label={t('Speech on this device')} hint={credits} />;
}
