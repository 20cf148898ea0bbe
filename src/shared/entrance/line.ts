import { classifyEmotion, type Emotion } from '../faces/emotions';
import { resolveExpression } from '../faces/palette';

/** A short line that a companion says in her room. */
export interface DesktopLine {
  text: string;
  /** If she can't answer ("failure"), the text is the error's message. */
  kind: 'idle' | 'poke' | 'failure';
  emotion: Emotion | null;
  /** The face that goes with it. */
  face: string | null;
}

const EMOTION_FACE: Record<Emotion, string> = {
  happy: 'happy',
  sad: 'sad',
  shy: 'embarrassed',
  angry: 'annoyed',
  love: 'happy',
  excited: 'excited',
  surprised: 'surprised',
};

const FACE_EMOTION = new Map<string | undefined, Emotion>([
  ['happy', 'happy'],
  ['laugh', 'happy'],
  ['smirk', 'happy'],
  ['smug', 'happy'],
  ['excited', 'excited'],
  ['surprised', 'surprised'],
  ['sad', 'sad'],
  ['worried', 'sad'],
  ['resigned', 'sad'],
  ['embarrassed', 'shy'],
  ['pout', 'angry'],
  ['annoyed', 'angry'],
]);

export const isFaceWord = (value: unknown): value is string =>
  typeof value === 'string' && /^[a-z]{1,24}$/.test(value);

/** Returns the face for a line, from its face tag or else from its words. */
export function desktopLineFace(
  text: string,
  tag?: string | null,
): Pick<DesktopLine, 'emotion' | 'face'> {
  if (isFaceWord(tag)) {
    const emotion = FACE_EMOTION.get(resolveExpression(tag)) ?? FACE_EMOTION.get(tag) ?? null;
    return { emotion, face: tag };
  }
  const emotion = classifyEmotion(text);
  return { emotion, face: emotion && EMOTION_FACE[emotion] };
}
