import { useEffect, useRef, useState } from 'react';
import { type ShownMessage, useChat } from '../../chat/chatStore';
import { Dots } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { SpeechBubble } from '../../room/host/SpeechBubble';
import { useRoom } from '../editorStore';
import { useStageStore } from '../stage/stageStore';

/** Below the window's own buttons and the bars at the top. */
const TOP = 84;

const readingMs = (text: string) => Math.min(12_000, 4000 + 70 * text.length);

/** What she says in the chat, beside her in the room. */
export function CompanionBubble({ characterId, name }: { characterId: string; name: string }) {
  const t = useT();
  const { manifest } = useRoom();
  const { scale, left, top } = useStageStore((stage) => stage.viewport);
  const isTyping = useChat(characterId, ({ doing }) => doing === 'typing');
  const line = useNewLine(characterId);
  if ((!isTyping && !line) || scale === 0) return null;
  const { x, y, height } = manifest.avatar;
  const her = { x: left + x * scale, y: top + (y - height) * scale, w: 0, h: height * scale };
  const area = { x: 0, y: TOP, w: innerWidth, h: innerHeight - TOP };
  const typing = (
    <span role="img" aria-label={t('{name} is typing…', { name })}>
      <Dots />
    </span>
  );
  return (
    <SpeechBubble
      key={isTyping ? 'typing' : line?.id}
      text={isTyping ? typing : line?.text}
      her={her}
      area={area}
    />
  );
}

/** Her latest line for as long as it takes to read; what she said before the editor opened is old. */
function useNewLine(characterId: string): ShownMessage | null {
  const isLoaded = useChat(characterId, ({ loaded }) => loaded);
  const messages = useChat(characterId, (chat) => chat.messages);
  const seen = useRef<ReadonlySet<string>>(undefined);
  const [line, setLine] = useState<ShownMessage | null>(null);
  useEffect(() => {
    if (!isLoaded) return;
    const old = seen.current;
    seen.current = new Set([...(old ?? []), ...messages.map(({ id }) => id)]);
    const isNew = ({ id, role, text }: ShownMessage) =>
      role === 'companion' && text.trim() && !old?.has(id);
    const last = old && messages.findLast(isNew);
    if (last) setLine(last);
  }, [isLoaded, messages]);
  useEffect(() => {
    if (!line) return;
    const timer = setTimeout(() => setLine(null), readingMs(line.text));
    return () => clearTimeout(timer);
  }, [line]);
  return line;
}
