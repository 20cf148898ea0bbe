/*
 * Draws headwear as hairdos, so that headLayers can treat a cloth or cap like hair. The colours
 * come from the Hair it passes: headscarf and turban use the tone, which is the cloth's colour if
 * the head has one, while the beanie keeps the tone for hair and takes its wool from the accent.
 * Folds and ribs are the material's colour mixed with its line colour, so they follow any colour
 * chosen.
 */
import { lineOf, mix } from '../../kit/colour';
import { closed, ellipse, open } from '../../kit/curve';
import { shape, stroke, strokes } from '../../kit/paint';
import { type Hairdo, tress } from './hairdo';

/** A cloth around head and neck, in the colour given for the hair. */
export const headscarf: Hairdo = {
  ear: 'hidden',
  // Mixed towards the line colour, so the cloth behind the neck looks darker than the part in
  // front.
  behind: ({ tone }) =>
    shape(
      closed(
        '0,-150 -100,-100 -126,0 -116,90 -140,160 -150,270! 180,270! 170,160 138,90 140,0 108,-110',
      ),
      mix(tone, lineOf(tone), 0.28),
      { round: 0 },
    ),
  // The hood comes first and the wrap second, so the wrap laps over the hood's lower edge and
  // hides where it ends.
  front: ({ tone }) => {
    const fold = mix(tone, lineOf(tone), 0.5);
    // Highlights are mixed from the cloth itself, which keeps them tinted.
    const light = mix(tone, '#FFFFFF', 0.3);
    // A ring with an opening for the face.
    const hood = `${closed('4,-162 -62,-148 -108,-100 -124,-30 -118,40 -100,96 -66,140 -20,166 40,164 92,136 126,84 140,20 134,-50 108,-114 62,-152')}${closed('6,-94 56,-80 86,-44 92,10 84,58 58,96 16,120 -16,122 -50,104 -78,66 -90,16 -84,-36 -52,-78')}`;
    return (
      shape(hood, tone, {
        on:
          strokes(
            fold,
            '70,-140,1 110,-80,4 118,-10,4 104,60,1',
            '20,-154,1 84,-110,3.4 104,-40,3 102,20,1',
            '-20,-150,1 -80,-108,4 -106,-40,4 -100,40,1',
          ) +
          strokes(
            light,
            '-64,-118,0.6 -92,-82,5 -106,-40,0.6',
            '-40,-122,0.6 -64,-102,3.6 -82,-72,0.6',
          ),
      }) +
      shape(
        closed(
          '-92,84! -70,120 -20,150 40,148 90,116 122,66! 136,110 128,160 84,200 20,216 -50,204 -104,170 -112,120',
        ),
        tone,
        {
          on: strokes(
            fold,
            '-80,110,1 -20,164,4 60,158,4 116,110,1',
            '-92,136,1 -30,188,4 50,186,4 112,140,1',
          ),
        },
      )
    );
  },
};

/** A cloth that is wound around the head. */
export const turban: Hairdo = {
  // With no ear setting, the ear is drawn before the turban. Most of it remains in view, because
  // the cloth ends near y -12 on that side and the ear begins at about y -5.
  front: ({ tone }) => {
    const fold = mix(tone, lineOf(tone), 0.55);
    return shape(
      closed(
        '-92,-16! -112,-50 -116,-104 -84,-154 -20,-182 50,-180 106,-148 130,-96 124,-44 100,-12! 78,-46 30,-76 0,-84 -40,-72 -72,-46',
      ),
      tone,
      {
        on:
          strokes(
            fold,
            '-100,-40,1 -60,-84,4.4 20,-124,4 116,-130,1',
            '-112,-80,1 -60,-122,4.4 20,-154,4 84,-158,1',
            '96,-28,1 70,-76,4.4 10,-96,3 -24,-84,1',
            '122,-70,1 84,-106,4 40,-114,1',
            '-84,-140,1 -30,-164,3.4 40,-172,1',
          ) +
          strokes(
            mix(tone, '#FFFFFF', 0.34),
            '-92,-86,0.6 -54,-116,5 0,-138,0.6',
            '-74,-60,0.6 -34,-90,4 10,-106,0.6',
          ),
      },
    );
  },
};

/** A knitted cap, with hair showing below it. */
export const beanie: Hairdo = {
  ear: 'hidden',
  // Replaces the tone in a copy, so the front still gets the hair's normal colour.
  behind: (hair) =>
    tress(
      { ...hair, tone: hair.deep },
      '-90,-40 -124,20 -122,80 -136,118! -104,112 -60,124 60,124 110,114 146,126! 138,80 138,20 110,-40',
      { round: 0 },
    ),
  // Paints upwards in layers: the side locks, the crown, the brim, then the ball on top. The brim
  // spans about y -104 to -34 and so covers both the upper ends of the locks and the lower edge of
  // the crown.
  front: (hair) => {
    const wool = hair.accent;
    // Used for the ribs of crown and brim. Crown ribs fan out from the top: the one for x 72 runs
    // from 40,-184 through 72,-130 to 82,-70. Brim ribs are 36 high and are lifted by up to 8
    // towards the middle to follow its arch: at x -12 from y -89 to -53, at x 84 from y -83 to
    // -47.
    const rib = mix(wool, lineOf(wool), 0.5);
    return (
      tress(hair, '88,-60! 124,-40 136,20 134,70 146,104! 120,96 108,60 104,10 92,-20', {
        strands: ['110,-30,1 120,30,3.4 124,84,1'],
      }) +
      tress(
        hair,
        '-82,-60! -112,-40 -124,20 -120,66 -136,100! -108,92 -97,56 -97,6 -84,-22 -50,-40 -10,-46',
        {
          strands: ['-96,-30,1 -108,30,3.4 -114,80,1'],
        },
      ) +
      shape(closed('-98,-66! -100,-124 -62,-170 0,-188 62,-176 108,-134 114,-66!'), wool, {
        on: [-70, -36, 0, 36, 72]
          .map((x) => stroke(open(`${x * 0.5 + 4},-184 ${x},-130 ${x * 1.14},-70`), rib, 2.6))
          .join(''),
      }) +
      shape(
        closed('-106,-78 -108,-46 -96,-34 0,-52 108,-34 122,-46 120,-78 104,-88 0,-104 -92,-88'),
        mix(wool, '#FFFFFF', 0.14),
        {
          on: [-84, -60, -36, -12, 12, 36, 60, 84, 106]
            .map((x) =>
              stroke(
                open(
                  `${x},${-82 - 8 * (1 - Math.abs(x) / 100)} ${x},${-46 - 8 * (1 - Math.abs(x) / 100)}`,
                ),
                rib,
                2.6,
              ),
            )
            .join(''),
        },
      ) +
      shape(ellipse(4, -192, 22, 20), mix(wool, '#FFFFFF', 0.5))
    );
  },
};
