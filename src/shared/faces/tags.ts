import { type FacePalette, resolveExpression } from './palette';
import { FACE_OFFERED_NAMES } from './vocabulary';

/** Asks a model to add face tags to its words. */
export const FACE_PROMPT = `# FACE
People can see your face. Begin each reply with a face tag in square brackets, one of: ${FACE_OFFERED_NAMES.map((name) => `[${name}]`).join(' ')}, then reply as you normally would. Put a new tag before a later sentence if your mood changes. Tags are not spoken or shown.`;

const TAG = /\[ *([a-z]+(?: +[a-z]+){0,2}) *\]/gi;

/** The expression at the start of a line, and the one that it changes to. */
interface FaceTags {
  lead?: string | undefined;
  trail?: string | undefined;
}

/** Reads the face tags of a line, but leaves them in the text. */
export function readFaceTags(line: string, palette?: FacePalette): FaceTags {
  const tags: FaceTags = {};
  let spoken = false;
  let end = 0;
  for (const { 0: tag, 1: words, index } of line.matchAll(TAG)) {
    spoken ||= /[\p{L}\p{N}]/u.test(line.slice(end, index));
    end = index + tag.length;
    const face = resolveExpression(words, palette);
    if (face) tags[spoken ? 'trail' : 'lead'] = face;
  }
  return tags;
}
