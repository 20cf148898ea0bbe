import { type FacePalette, resolveExpression } from './palette';
import { FACE_OFFERED_NAMES } from './vocabulary';

/** Asks a model to say which face goes with its words. */
export const FACE_PROMPT = `# FACE
People can see your face. Begin each reply with a face tag in square brackets, one of: ${FACE_OFFERED_NAMES.map((name) => `[${name}]`).join(' ')}, then reply as you normally would. Put a new tag before a later sentence if your mood changes. Tags are not spoken or shown.`;

const TAG = /\[ *([a-z]+(?: +[a-z]+){0,2}) *\]/gi;

/** The face that a line begins with, and the one that it changes to. */
interface FaceTags {
  lead?: string | undefined;
  trail?: string | undefined;
}

/** Reads the tags of one line; taking them out of it is left to whoever shows or speaks it. */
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
