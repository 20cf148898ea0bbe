import type { CharacterSheet } from 'lorewright';
import { userChatLanguage } from '#shared/chatLanguage';
import type { CreationProgress, CreationResult } from '#shared/creation';
import { loadConfig } from '../../config/store';
import { messageFor } from '../../service/reach';
import { drawPortrait } from '../portraits/drawing';
import { portraitPromptOf } from '../portraits/prompt';
import { paintFallbackSkin } from '../skins/paint';
import { buildDescription, buildPersonaBlurb, withStory } from './descriptions';
import { expandPersona, MissingSections } from './expansion';
import { classifyGenError } from './failure';
import { type Casting, castSheetLocal, castSheetViaProxy } from './sheet';
import { translateTexts } from './translation';

type Failure = Extract<CreationResult, { ok: false }>;
export type Emit = (
  stage: CreationProgress['stage'],
  status: CreationProgress['status'],
  message?: string,
) => void;

/** A new companion that isn't stored yet. */
export interface Newcomer {
  sheet: CharacterSheet;
  description: string;
  source: string;
  expanded: string;
  language?: 'zh';
  portrait?: Buffer;
  /** A simple Minecraft skin, until the hosted service has made a better one. */
  skin?: Buffer;
}

interface Services {
  /** Whether the hosted service writes the texts, or the user's own model. */
  isHosted: boolean;
  /** Needed for drawing. Without it, the companion has no picture. */
  accessToken: string | null;
  emit: Emit;
}

/** Creates a companion's character, texts and pictures. Stores nothing. */
export async function imagine(casting: Casting, services: Services): Promise<Newcomer | Failure> {
  const { emit, isHosted, accessToken } = services;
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
      // A companion without a picture is better than none.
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
  const [expansion, translated] = await Promise.all([
    expandPersona({ name, source, language, talks, signal }).catch((error) => {
      if (error instanceof MissingSections) return null;
      throw error;
    }),
    translateTexts({ description, source }, config?.ui_language, signal),
  ]);
  // Her unexpanded description is better than no companion.
  const expanded = expansion?.expanded ?? source;
  // A Chinese persona has no words in common with the English story.
  const persona = language ? expanded : withStory(expanded, sheet);
  return { ...translated, expanded: persona, language } as const;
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
