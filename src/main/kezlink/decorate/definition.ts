import type Anthropic from '@anthropic-ai/sdk';
import { slotLabel } from '#shared/rooms/description';
import type { Component, RoomManifest } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import { slotEntries } from '#shared/rooms/resolve';
import { simplifyName } from './names';
import { colourList, nameOf, optionsOf, patternList } from './offers';
import { DECORATE_MAX_CHANGES } from './resolveDecorate';

const PLACES = { wall: 'wall', surface: 'shelf', floor: 'floor' };

function describeLooks(manifest: RoomManifest, component: Component): string[] {
  if (!component.tintable) return [];
  const patterns = patternList(manifest, component);
  return [`colours ${colourList(component)}`, ...(patterns ? [`patterns ${patterns}`] : [])];
}

/** Describes how the pieces can look. If only some can have a look, their names follow it. */
function describeSharedLooks(manifest: RoomManifest, pieces: Component[]): string[] {
  const looks = pieces.map((piece) => describeLooks(manifest, piece));
  return [...new Set(looks.flat())].map((look) => {
    const owners = pieces.filter((_, index) => looks[index]?.includes(look));
    const isForAll = owners.length === pieces.length;
    return isForAll ? look : `${look} (${owners.map(nameOf).join(', ')})`;
  });
}

function slotLine(manifest: RoomManifest, slot: SlotId): string[] {
  const options = optionsOf(manifest, slot);
  const isOptional = manifest.slots[slot]?.optional;
  const label = slotLabel(manifest, slot);
  const [only, ...others] = options;
  const names: string[] = [];
  if (others.length > 0) names.push(`options ${options.map(nameOf).join(', ')}`);
  else if (only && simplifyName(only.name) !== simplifyName(label)) names.push(nameOf(only));
  const looks = describeSharedLooks(manifest, options);
  // Leave out what can't be changed.
  if (others.length === 0 && !isOptional && looks.length === 0) return [];
  const pieces = [...names, ...looks, ...(isOptional ? ['can be removed'] : [])];
  return [`${label}: ${pieces.join('; ')}.`];
}

/**
 * Lists everything that the companion can change in a room, in words that `resolveChange`
 * understands.
 */
export function decorateCatalog(manifest: RoomManifest): string {
  const slots = slotEntries(manifest).sort(([, a], [, b]) => a.z - b.z);
  const items = manifest.components
    .filter(({ slot }) => slot === 'item')
    .map((item) => {
      const place = PLACES[item.placement ?? 'floor'];
      return `${nameOf(item)} (${[place, ...describeLooks(manifest, item)].join('; ')})`;
    });
  return [
    ...slots.flatMap(([slot]) => slotLine(manifest, slot)),
    ...(items.length > 0
      ? [`Items to add, move left, right or middle, or remove: ${items.join(', ')}.`]
      : []),
    'Time of day: auto, day, dusk or night.',
  ].join(' ');
}

const text = (description: string) => ({ type: 'string', description });

const definitions = new WeakMap<RoomManifest, Anthropic.Tool>();

export function decorateDefinition(manifest: RoomManifest): Anthropic.Tool {
  const cached = definitions.get(manifest);
  if (cached) return cached;
  const definition: Anthropic.Tool = {
    name: 'decorate',
    description: [
      'Change your room, which you and the player are decorating together right now.',
      'Use it only when they ask you to change something or to have a go yourself.',
      `At most ${DECORATE_MAX_CHANGES} changes.`,
      'Use mode "suggest" when you are not sure they want it: they get a button to try your idea.',
      'Use only these names.',
      decorateCatalog(manifest),
    ].join(' '),
    input_schema: {
      type: 'object',
      properties: {
        mode: { type: 'string', enum: ['apply', 'suggest'] },
        changes: {
          type: 'array',
          maxItems: DECORATE_MAX_CHANGES,
          items: {
            type: 'object',
            properties: {
              do: {
                type: 'string',
                enum: ['add', 'remove', 'move', 'color', 'pattern', 'swap', 'time'],
              },
              target: text('part or item name'),
              value: text('colour, pattern, option, left/right/middle, or time'),
            },
            required: ['do'],
          },
        },
      },
      required: ['changes'],
    },
  };
  definitions.set(manifest, definition);
  return definition;
}
