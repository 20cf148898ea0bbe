/*
 * Paints the backdrop from back to front: gradient, stars, halo, disc and clouds. A light with a
 * star colour gets both stars and craters, which turns the sun into a moon; without one, neither
 * appears. The disc covers the stars behind it because it is painted later.
 */
import { chanceOf } from '../kit/chance';
import { closed, ellipse } from '../kit/curve';
import { fill, group, inside, shape, soft } from '../kit/paint';
import type { Light } from './colours';

/** The sun, behind the place where Juk's head comes to rest. */
const SUN = { x: 1190, y: 394, radius: 182 };

/** Draws the sky. The left stays empty for text. */
export function drawSky(light: Light): string {
  // The fifth colour sits at 0.84, which is y 840 of the gradient. Below the last stop its colour
  // simply continues.
  const stops = light.sky.map((colour, i) => `<stop offset="${i * 0.21}" stop-color="${colour}"/>`);
  const gradient = `<linearGradient id="sky" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="1000">${stops.join('')}</linearGradient>`;
  const disc = ellipse(SUN.x, SUN.y, SUN.radius);
  return (
    gradient +
    fill('M-600-400H2100V1400H-600Z', 'url(#sky)') +
    stars(light) +
    fill(ellipse(SUN.x, SUN.y, SUN.radius + 26), light.halo, `${soft('haze')} opacity="0.7"`) +
    fill(disc, light.sun) +
    (light.star ? inside(disc, craters) : '') +
    cloud(light, 1424, 214, 1.1) +
    cloud(light, 872, 486, 0.66, -1) +
    cloud(light, 1096, 96, 0.56) +
    cloud(light, 560, 512, 0.46, -1)
  );
}

/**
 * These centres are positions in the sky, not relative to `SUN`, so moving the disc means moving
 * them too.
 */
const craters = group(
  fill(ellipse(1110, 330, 30), '#E9D3AE') +
    fill(ellipse(1270, 300, 18), '#E9D3AE') +
    fill(ellipse(1300, 450, 34), '#E9D3AE') +
    fill(ellipse(1090, 470, 20), '#E9D3AE'),
  '',
  `opacity="0.6" ${soft('grain')}`,
);

/**
 * A `side` of -1 mirrors the cloud without turning it upside down.
 */
const cloud = (
  { cloud: white, cloudShade }: Light,
  x: number,
  y: number,
  scale: number,
  side = 1,
) =>
  group(
    shape(
      closed(
        '-160,30 -120,4 -96,0 -88,-34 -52,-62 -14,-52 0,-40 22,-66 62,-66 84,-38 88,-8 124,-2 160,28 120,40 -120,40',
      ),
      white,
      { line: 0, round: 20, shade: cloudShade },
    ),
    `translate(${x} ${y}) scale(${side * scale} ${scale})`,
  );

function stars({ star }: Light): string {
  if (!star) return '';
  const chance = chanceOf('stars');
  // The powers favour high and small stars: 0.5 gives y 198 and radius 1.
  const dots = Array.from({ length: 130 }, () =>
    ellipse(chance.from(0, 1500), 560 * chance.one() ** 1.5, 0.8 + 1.8 * chance.one() ** 3),
  );
  return fill(dots.join(''), star, 'opacity="0.85"');
}
