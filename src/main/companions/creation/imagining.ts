import type { CharacterSheet } from 'lorewright';
import { userChatLanguage } from '#shared/chatLanguage';
import type { CreationProgress, CreationResult } from '#shared/creation';
import { loadConfig } from '../../config/store';
import { messageFor } from '../../service/reach';
import { drawPortrait } from '../portraits/drawing';
import { portraitPromptOf } from '../portraits/prompt';
import { paintFallbackSkin } from '../skins/paint';
import { buildDescription, buildPersonaBlurb } from './descriptions';
import { expandPersona } from './expansion';
import { classifyGenError } from './failure';
import { type Casting, castSheetLocal, castSheetViaProxy } from './sheet';
import { translateTelling } from './translation';

type Failure = Extract<CreationResult, { ok: false }>;
export type Emit = (
  stage: CreationProgress['stage'],
  status: CreationProgress['status'],
  message?: string,
) => void;

/** A companion that nobody has stored yet. */
export interface Newcomer {
  sheet: CharacterSheet;
  description: string;
  source: string;
  expanded: string;
  language?: 'zh';
  portrait?: Buffer;
  /** What they wear in Minecraft, until the hosted service has made something better. */
  skin?: Buffer;
}

interface Means {
  /** The hosted service writes about them, not the user's own model. */
  isHosted: boolean;
  /** Draws them; without it, they have no picture. */
  accessToken: string | null;
  emit: Emit;
}

/** Finds out who somebody is, how they talk and what they look like. Stores nothing. */
export async function imagine(casting: Casting, means: Means): Promise<Newcomer | Failure> {
  const { emit, isHosted, accessToken } = means;
  const emitUnlessAborted: Emit = (...event) => {
    if (!casting.signal.aborted) emit(...event);
  };
  const stage = async <T>(name: CreationProgress['stage'], work: () => Promise<T>): Promise<T> => {
    emitUnlessAborted(name, 'start');
    try {
      const result = await work();
      emitUnlessAborted(name, 'done');
      return result;
    } catch (error) {
      emitUnlessAborted(name, 'error', (error as Error).message);
      throw error;
    }
  };
  const failure = (what: string) => (error: Error) => {
    throw new StageError(`Couldn't ${what}: ${error.message}`, error);
  };
  try {
    const sheet = await stage('sheet', () =>
      isHosted && accessToken ? castSheetViaProxy(casting, accessToken) : castSheetLocal(casting),
    ).catch(failure('create the character sheet'));
    const [persona, pictures] = await Promise.all([
      stage('persona', () => writePersona(sheet, casting.signal)).catch(
        failure("write the companion's personality"),
      ),
      // Nobody is sent away for want of a picture.
      accessToken
        ? stage('portrait', () => draw(sheet, casting, accessToken)).then(
            async (portrait) => ({
              portrait,
              skin: await stage('skin', () =>
                paintFallbackSkin(portrait, casting.gender === 'female' ? 'slim' : 'classic'),
              ).catch(() => undefined),
            }),
            () => undefined,
          )
        : undefined,
    ]);
    return { sheet, ...persona, ...pictures };
  } catch (error) {
    if (!(error instanceof StageError)) throw error;
    return { ok: false, code: classifyGenError(error), message: messageFor(error) };
  }
}

class StageError extends Error {
  constructor(message: string, cause: Error) {
    super(message, { cause });
  }
}

async function writePersona(sheet: CharacterSheet, signal: AbortSignal) {
  const source = buildPersonaBlurb(sheet);
  const config = await loadConfig().catch(() => null);
  const language = config?.ui_language === 'zh' ? 'zh' : undefined;
  const { name } = sheet;
  const description = buildDescription(sheet);
  const talks = userChatLanguage(config ?? {});
  const [{ expanded }, read] = await Promise.all([
    expandPersona({ name, source, language, talks, signal }),
    translateTelling({ description, source }, config?.ui_language, signal),
  ]);
  return { ...read, expanded, language } as const;
}

const draw = (
  sheet: CharacterSheet,
  { gender, userProfile, signal }: Casting,
  accessToken: string,
): Promise<Buffer> =>
  drawPortrait(
    {
      ...portraitPromptOf({ ...sheet, gender }),
      artStyle: userProfile.art_style,
      accessToken,
      signal,
    },
    'cast',
  );
