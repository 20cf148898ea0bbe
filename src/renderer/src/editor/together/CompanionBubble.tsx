import { useEffect, useRef, useState } from 'react';
import { type ShownMessage, useChat } from '../../chat/chatStore';
import { Dots } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { SpeechBubble } from '../../room/host/SpeechBubble';
import { useRoom } from '../editorStore';
import { useStageStore } from '../stage/stageStore';

/** Below the window's own buttons and the top bar. */
const TOP = 84;

const readingMs = (text: string) => Math.min(12_000, 4000 + 70 * text.length);

/** Shows the companion's chat messages beside her in the room. */
export function CompanionBubble({ characterId, name }: { characterId: string; name: string }) {
  const t = useT();
  const { manifest } = useRoom();
  const { scale, left, top } = useStageStore((stage) => stage.viewport);
  const isTyping = useChat(characterId, ({ doing }) => doing === 'typing');
  const lines = useUnreadLines(characterId);
  if ((!isTyping && !lines[0]) || scale === 0) return null;
  const { x, y, height } = manifest.avatar;
  const her = { x: left + x * scale, y: top + (y - height) * scale, w: 0, h: height * scale };
  const area = { x: 0, y: TOP, w: innerWidth, h: innerHeight - TOP };
  const typing = (
    <span role="img" aria-label={t('{name} is typing…', { name })}>
      <Dots />
    </span>
  );
  const spoken = lines.map(({ id, text }) => <span key={id}>{text}</span>);
  return (
    <SpeechBubble
      key={lines[0] ? 'said' : 'typing'}
      text={lines[0] ? spoken : typing}
      her={her}
      area={area}
    />
  );
}

/** Returns her lines since the editor was opened, each for its reading time. */
function useUnreadLines(characterId: string): readonly ShownMessage[] {
  const isLoaded = useChat(characterId, ({ loaded }) => loaded);
  const messages = useChat(characterId, (chat) => chat.messages);
  const seen = useRef<ReadonlySet<string>>(undefined);
  const [lines, setLines] = useState<readonly ShownMessage[]>([]);
  useEffect(() => {
    if (!isLoaded) return;
    const old = seen.current;
    seen.current = new Set([...(old ?? []), ...messages.map(({ id }) => id)]);
    const isNew = ({ id, role, text }: ShownMessage) =>
      role === 'companion' && text.trim() && !old?.has(id);
    const added = old ? messages.filter(isNew) : [];
    if (added.length) setLines((unread) => [...unread, ...added]);
  }, [isLoaded, messages]);
  const [first] = lines;
  useEffect(() => {
    if (!first) return;
    const timer = setTimeout(() => setLines(([, ...later]) => later), readingMs(first.text));
    return () => clearTimeout(timer);
  }, [first]);
  return lines;
}
