/*
 * Paints backdrops as SVG strings from one base colour and a seeded chance. Each wall starts with
 * a sheet of that colour and lays shapes over it, in tones derived from it by `mix` or `times`.
 * The result depends on the order of draws from the chance: adding, removing or moving one changes
 * what follows for the same seed.
 */
import type { Chance } from '../kit/chance';
import { mix, times } from '../kit/colour';
import { closed, ellipse } from '../kit/curve';
import { fill, group, shape, strokes } from '../kit/paint';

/** Fills an area that is larger than any frame. */
const paper = (colour: string) => fill('M-500-500H500V500H-500Z', colour);
const SIDE = 72;

/** Backgrounds of portraits, softer than the person. */
export const WALLS = {
  /** Large squares, as in the small pixel portraits. */
  squares: (colour, chance) => {
    const light = times(colour, [1.2, 1.2, 1.22]);
    const tiles = Array.from({ length: 49 }, (_, i) => i)
      .filter(() => chance.one() < 0.45)
      .map((i) => {
        // Turns an index into a column and a row of seven: tile 10 is column 3, row 1, so its
        // corner is at -34,-178. The grid runs from -250 to 254.
        const [x, y] = [(i % 7) * SIDE - 250, Math.floor(i / 7) * SIDE - 250];
        return `M${x} ${y}h${SIDE}v${SIDE}h${-SIDE}Z`;
      });
    return paper(colour) + fill(tiles.join(''), light);
  },
  disc: (colour, chance) =>
    paper(colour) +
    fill(ellipse(chance.from(-20, 40), chance.from(-50, -10), 178), mix(colour, '#FFF0CC', 0.4)) +
    fill(
      closed('-300,120 -160,90 0,126 160,84 300,110 300,300! -300,300!'),
      times(colour, [0.82, 0.84, 0.9]),
    ),
  leaves: (colour, chance) => {
    // The foot is at 0,0 and the tip 112 above it, so the leaf turns and grows around its foot.
    // Its colour is picked in here, after the four numbers of the call are drawn.
    const leaf = (x: number, y: number, turn: number, size: number) =>
      group(
        shape(
          closed('0,0! 20,-34 12,-84 0,-112! -18,-80 -20,-32'),
          mix(colour, chance.pick(['#7FB58A', '#4E8C74', '#A8C77B']), 0.55),
          { line: 0 },
        ) + strokes(mix(colour, '#FFFFFF', 0.2), '0,-6,2 1,-50,2.6 0,-98,0.6'),
        `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
      );
    return (
      paper(colour) +
      [-215, -170, -120, 130, 180, 220]
        .flatMap((x) =>
          [0, 1, 2].map((row) =>
            leaf(
              x + chance.from(-20, 20),
              row * 130 - 60 + chance.from(-20, 20),
              chance.from(-50, 50),
              chance.from(0.9, 1.4),
            ),
          ),
        )
        .join('')
    );
  },
  lights: (colour, chance) =>
    paper(colour) +
    Array.from({ length: 26 }, () =>
      fill(
        ellipse(chance.from(-230, 230), chance.from(-230, 160), chance.from(8, 30)),
        mix(colour, chance.pick(['#FFD98A', '#FF9E7A', '#9FD0FF', '#FFF0CC']), 0.6),
        `opacity="${chance.from(0.25, 0.7).toFixed(2)}"`,
      ),
    ).join(''),
  window: (colour, chance) => {
    const x = chance.pick([-190, -170, 60, 80]);
    return (
      paper(colour) +
      fill(`M${x}-190h130v230h-130Z`, mix('#A9D3EE', colour, 0.2)) +
      fill(
        closed(`${x},0! ${x + 40},-26 ${x + 90},-6 ${x + 130},-24! ${x + 130},40! ${x},40!`),
        mix('#93C58F', colour, 0.2),
      ) +
      strokes(
        mix(colour, '#FFF0DC', 0.62),
        `${x + 65},-190,9 ${x + 65},40,9`,
        `${x},-80,9 ${x + 130},-80,9`,
        `${x},-190,12 ${x + 130},-190,12`,
        `${x},-190,12 ${x},40,12`,
        `${x + 130},-190,12 ${x + 130},40,12`,
        `${x - 10},42,16 ${x + 140},42,16`,
      )
    );
  },
  shelf: (colour, chance) => {
    const books = ['#C9584A', '#E3A548', '#5E8FA8', '#8AA86E', '#EFE0C2', '#7D5A86'];
    // `y` is the top of the board, and books grow upwards from it. Rows are 120 apart and books at
    // most 92 high, so they clear the board above.
    const row = (y: number) => {
      let x = -240;
      let drawn = '';
      // Each step moves on by at least 16, so a row ends after 30 steps at most.
      while (x < 240) {
        const [wide, high] = [chance.from(14, 30), chance.from(54, 92)];
        // A missed book still moves `x` on, which leaves a gap, but it skips the draw of a colour.
        if (chance.one() < 0.86)
          drawn += fill(
            `M${x} ${y}v${-high}h${wide}v${high}Z`,
            mix(colour, chance.pick(books), 0.58),
          );
        x += wide + 2;
      }
      return drawn + fill(`M-260 ${y}h520v12h-520Z`, mix(colour, '#F3C690', 0.45));
    };
    return paper(colour) + row(-110) + row(10) + row(130);
  },
} satisfies Record<string, (colour: string, chance: Chance) => string>;
export type Wall = keyof typeof WALLS;
