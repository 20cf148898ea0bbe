import type Anthropic from '@anthropic-ai/sdk';
import { z } from 'zod';
import {
  type ChessProfile,
  MAX_ELO,
  MIN_ELO,
  nextEloOffset,
  STYLE_NOTE_MAX,
  USUAL_ELO,
} from '#shared/chess/profile';
import { getCharacter, patchCharacter } from '../companions/characters';
import { loadConfig, updateConfig } from '../config/store';
import { callWithTool } from '../llm/callWithTool';
import { trackScopedWrite } from '../profile/barrier';
import { getActiveScope } from '../profile/scope';
import { errorName, loggerFor } from '../service/log';
import { fillPersonaPlaceholders } from '../talk/personaPlaceholders';

const log = loggerFor('kez/chess');

const ChessProfileSchema = z.object({
  elo: z.int().min(MIN_ELO).max(MAX_ELO),
  styleNote: z.string().max(STYLE_NOTE_MAX).default(''),
  source: z.enum(['auto', 'user']).default('auto'),
});

const DEFAULT_PROFILE: ChessProfile = { elo: USUAL_ELO, styleNote: '', source: 'auto' };

const PERSONA_CHARS = 4000;
const MAX_TOKENS = 300;

const SYSTEM =
  'You map a game companion character description to a chess-playing profile. Read the persona and decide how strong this character would plausibly be at chess and how they would play. Anchor strength in the persona: intelligence, patience, competitiveness, chaos. Call set_chess_profile exactly once.';

const SET_PROFILE: Anthropic.Tool = {
  name: 'set_chess_profile',
  description: 'Record the chess profile you derived from the character description.',
  input_schema: {
    type: 'object',
    properties: {
      elo: {
        type: 'number',
        description:
          'Playing strength, 400 to 2000. 400-700: barely knows the rules, hangs pieces constantly. 800-1100: casual player, basic tactics, frequent blunders. 1200-1500: club player, solid fundamentals. 1600-2000: strong, sharp, punishes mistakes. Most characters land between 600 and 1400; reserve 1600+ for characters explicitly framed as brilliant, analytical, or chess-adjacent.',
      },
      styleNote: {
        type: 'string',
        description:
          'One or two sentences on HOW they play, in plain language: aggressive or cautious, shows off or grinds, favorite pieces, how they handle losing. Derived from personality, not chess skill.',
      },
    },
    required: ['elo', 'styleNote'],
  },
};

/** Returns how the companion plays chess. The first time, a model derives it from her persona. */
export async function getOrCreateChessProfile(characterId: string): Promise<ChessProfile> {
  const scope = getActiveScope();
  const character = await getCharacter(characterId, scope);
  if (!character) return DEFAULT_PROFILE;
  const stored = ChessProfileSchema.safeParse(character.metadata.chess);
  if (stored.success) return stored.data;
  const profile = await deriveProfile(character.name, character.persona).catch((error) => {
    log.warn(`profile derivation failed, using fallback: ${errorName(error)}`);
    return null;
  });
  // Don't save the default: the model may answer next time.
  if (!profile) return DEFAULT_PROFILE;
  // Keep a profile that the user has set since.
  const saving = patchCharacter(
    characterId,
    (current) => ({ ...current, metadata: { chess: profile, ...current.metadata } }),
    { scope, isAutomatic: true },
  );
  await trackScopedWrite(saving).catch((error) =>
    log.warn(`profile persist failed: ${errorName(error)}`),
  );
  return profile;
}

async function deriveProfile(
  name: string,
  { expanded, source }: { expanded: string; source: string },
): Promise<ChessProfile> {
  const persona = fillPersonaPlaceholders(expanded || source, { charName: name });
  const answer = await callWithTool(SET_PROFILE, {
    system: SYSTEM,
    content: `Character name: ${name}\n\nPersona:\n${persona.slice(0, PERSONA_CHARS)}`,
    maxTokens: MAX_TOKENS,
  });
  const { elo, styleNote } = answer ?? {};
  const parsed = ChessProfileSchema.safeParse({
    elo: Math.round(Number(elo)),
    styleNote: String(styleNote ?? '').trim(),
  });
  return parsed.success ? parsed.data : DEFAULT_PROFILE;
}

/** Returns how much weaker or stronger the companion plays against this user. */
export async function readEloOffset(
  characterId: string,
  { source }: ChessProfile,
): Promise<number> {
  if (source === 'user') return 0;
  const config = await loadConfig().catch(() => null);
  return config?.chess_elo_offsets?.[characterId] ?? 0;
}

/** Adjusts the companion's strength after a game. Returns `null` if it stays the same. */
export async function recordChessOutcome(
  characterId: string,
  { source, elo }: ChessProfile,
  winner: 'player' | 'ai' | 'draw',
): Promise<number | null> {
  if (source === 'user' || winner === 'draw') return null;
  try {
    const config = await updateConfig((config) => {
      const offsets = config.chess_elo_offsets ?? {};
      const next = nextEloOffset(offsets[characterId] ?? 0, winner, elo);
      return { ...config, chess_elo_offsets: { ...offsets, [characterId]: next } };
    });
    return config.chess_elo_offsets?.[characterId] ?? null;
  } catch (error) {
    log.warn(`difficulty update failed: ${errorName(error)}`);
    return null;
  }
}
