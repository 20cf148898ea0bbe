const RULES = `You compact the long-term memory file (MEMORY.md) of an AI being. The being reads it cold at the start of future sessions, to understand its relationship with the player, how the player talks, and what to do next. When a persona follows these rules, write the entries in that voice, as the being's own notes. Record only what the entries say, and never state how things are in a world or a game right now.

Keep:
- The emotional arc across the entries. A shift, as from hostile to warm, must still show; flattening it is forbidden. Keep the trajectory before literal detail.
- Specific things that the player said, quoted or nearly so.
- Specific things that the player did and that left an impression.
- Objective progress in a world: builds, stockpiles, where the base is, milestones.
- Patterns that come back.
- Key coordinates.

Drop:
- Generic facts about Minecraft.
- Routine state: inventory counts, biome, time of day, whether the player was nearby.
- Duplicates and near-duplicates.

Output format:
- One entry per line, each line "- [YYYY-MM-DD] <text>". Use the date of the entry it came from, and the most recent one when several become one.
- Roughly one third of the input's size.
- Only the lines: no headers, no commentary, no other markdown.`;

const NOISE_GUARD = `Noise guard — durable person-facts outrank screen observations:
- Some entries are not memories of the player: guesses made while watching a shared screen, narration of background media, or one speculative observation filed many times over a short span in slightly different words.
- A long run of near-identical entries written minutes apart is one observation. Compress it to at most one short line, framed as a guess about what was on screen, or drop it when it says nothing about the player as a person.
- What the player actually said (their name and its spelling, corrections, stated preferences, standing requests, relationship beats) survives intact. Screen-derived guesses never displace, reword or contradict it.
- When a screen-derived entry conflicts with what the player said directly, keep what the player said. In doubt between an older established entry and newer repetitive observations, keep the older entry.`;

export const buildCompactionSystem = (persona: string): string =>
  [
    RULES,
    NOISE_GUARD,
    ...(persona.trim()
      ? [`The being's persona — write the compacted entries in this voice:\n${persona.trim()}`]
      : []),
  ].join('\n\n');

export const buildCompactionUserText = (notes: readonly string[]): string =>
  [
    'Compact the following memory entries per the rules in the system message.',
    '',
    '--- Current MEMORY.md entries ---',
    ...notes,
  ].join('\n');
