import { z } from 'zod';
import type { BackseatGameInfo } from '#shared/backseat/games';

// The answers of Roblox's web services. Fields of an unexpected shape count as missing.

const id = z.int().positive();
const text = z.string().trim().min(1);
const optional = <S extends z.ZodType>(schema: S) => schema.optional().catch(undefined);

/** A list without the elements that can't be parsed. */
const listOf = <S extends z.ZodType>(element: S) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((all) =>
      all.flatMap((one): z.output<S>[] => {
        const read = element.safeParse(one);
        return read.success ? [read.data] : [];
      }),
    );

/** Parses an answer that isn't an object as an empty one. */
const answer = <Shape extends z.ZodRawShape>(shape: Shape) =>
  z.preprocess((raw) => (raw && typeof raw === 'object' ? raw : {}), z.object(shape));

export const PlaceSchema = answer({ universeId: optional(id) });

const RowSchema = z.object({
  id,
  name: text,
  rootPlaceId: optional(id),
  creator: optional(z.object({ name: optional(text), type: optional(z.enum(['Group', 'User'])) })),
  playing: optional(z.number()),
  genre_l1: optional(text),
  genre_l2: optional(text),
  genre: optional(text),
  description: optional(text),
  maxPlayers: optional(id),
  visits: optional(z.number()),
});

function gameOf(row: z.output<typeof RowSchema>): BackseatGameInfo {
  const genre = [row.genre_l1, row.genre_l2].filter(Boolean).join(', ') || row.genre;
  return {
    universeId: row.id,
    placeId: row.rootPlaceId,
    name: row.name,
    creator: row.creator?.name,
    creatorType: row.creator?.type,
    playing: row.playing,
    genre: genre === 'All' ? undefined : genre,
    description: row.description,
    maxPlayers: row.maxPlayers,
    visits: row.visits,
  };
}

export const DetailsSchema = answer({ data: listOf(RowSchema.transform(gameOf)) });

/** A game in a list. Advertisements are refused. */
const ListedSchema = z
  .object({
    universeId: optional(id),
    contentId: optional(id),
    rootPlaceId: optional(id),
    name: text,
    creatorName: optional(text),
    playerCount: optional(z.number()),
    contentType: z.literal('Game').optional(),
    isSponsored: optional(z.literal(true)),
  })
  .transform((item, context): BackseatGameInfo => {
    const universeId = item.universeId ?? item.contentId;
    if (!universeId || item.isSponsored) {
      context.addIssue('not a game to show');
      return z.NEVER;
    }
    return {
      universeId,
      placeId: item.rootPlaceId,
      name: item.name,
      creator: item.creatorName,
      playing: item.playerCount,
    };
  });

/** Removes repeated games, keeping the first of each. */
function withoutRepeats(games: readonly BackseatGameInfo[]): BackseatGameInfo[] {
  const first = new Map<number, BackseatGameInfo>();
  for (const game of games) if (!first.has(game.universeId)) first.set(game.universeId, game);
  return [...first.values()];
}

export const SearchSchema = answer({
  searchResults: listOf(
    z.object({ contentGroupType: z.literal('Game'), contents: listOf(ListedSchema) }),
  ),
}).transform(({ searchResults }) =>
  withoutRepeats(searchResults.flatMap(({ contents }) => contents)),
);

export const SortsSchema = answer({
  sorts: listOf(z.object({ sortId: optional(z.string()), games: listOf(ListedSchema) })),
}).transform(({ sorts }) => ({
  popular: sorts.findLast(({ sortId }) => sortId === 'top-playing-now')?.games ?? [],
  pool: withoutRepeats(sorts.flatMap(({ games }) => games)),
}));

const image = z.string().regex(/^https:\/\/([a-z\d-]+\.)*rbxcdn\.com\//i);
const PictureSchema = z.object({ state: z.literal('Completed'), imageUrl: image });

/** Picture addresses by universe id. */
export const IconsSchema = answer({
  data: listOf(PictureSchema.extend({ targetId: id })),
}).transform(({ data }) => data.map(({ targetId, imageUrl }) => [targetId, imageUrl] as const));

export const ThumbnailsSchema = answer({
  data: listOf(z.object({ universeId: id, thumbnails: listOf(PictureSchema) })),
}).transform(({ data }) =>
  data.flatMap(({ universeId, thumbnails: [first] }) =>
    first ? [[universeId, first.imageUrl] as const] : [],
  ),
);
