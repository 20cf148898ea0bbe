/*
 * Paints the current state of a particle field without changing it. Fireflies and embers are drawn
 * one by one as additive glow sprites, while the other kinds are merged into up to three depth
 * bands with one fill or stroke each, and drops on the glass come last. Both ways take a
 * particle's opacity from the same function. Sprites are painted once and shared by all fields.
 */
import { clamp } from '#shared/numbers';
import { hexToRgb } from '#shared/rooms/colour';
import type { ParticleKind } from '#shared/rooms/names';
import { type Canvas, type Context, ctx2d, makeCanvas } from './canvas';
import type { Particle, ParticleField } from './particles';

const rgba = (colour: string, alpha: number) =>
  `rgba(${hexToRgb(colour)?.join()}, ${Math.min(1, alpha).toFixed(3)})`;

function alphaOf(kind: ParticleKind, { depth, phase, size, age, life }: Particle) {
  switch (kind) {
    case 'rain':
      return 0.26 + 0.4 * depth;
    case 'snow':
      return 0.45 + 0.5 * depth;
    case 'petals':
      return 0.7 + 0.1 * bandOf(depth);
    case 'fireflies':
      // The negative half of the sine counts as 0, so a firefly stays at 0.05 for half of each
      // cycle, and `size` shifts the cycles apart.
      return Math.max(0, Math.sin(phase * 1.7 + size)) ** 2 * 0.95 + 0.05;
    case 'embers':
      // Embers brighten over the first sixth of their life while already fading: at 10%, 0.6 ×
      // 0.9^1.5 gives about 0.51.
      return clamp((age / life) * 6, 0, 1) * (1 - age / life) ** 1.5;
    case 'dust':
      return 0.2 + 0.2 * (0.5 + 0.5 * Math.sin(phase * 0.8));
  }
}

/**
 * Splits depths from 0.35 to 1 into bands 0 to 2: 0.6 gives floor(1.15) = 1, and `Math.min` keeps
 * a depth of exactly 1 out of a fourth band.
 */
const bandOf = (depth: number) => Math.min(2, Math.floor(((depth - 0.35) / 0.65) * 3));

const sprites = new Map<string, Canvas>();

/**
 * Only `name` is the key, so `size` and `draw` must be the same for each use of a name.
 */
function sprite(name: string, size: number, draw: (ctx: Context) => void) {
  const known = sprites.get(name);
  if (known) return known;
  const canvas = makeCanvas(size, size);
  draw(ctx2d(canvas));
  sprites.set(name, canvas);
  return canvas;
}

const glowSprite = (colour: string) =>
  sprite(colour, 64, (ctx) => {
    const glow = ctx.createRadialGradient(32, 32, 0, 32, 32, 32);
    glow.addColorStop(0, '#fff');
    glow.addColorStop(0.12, rgba(colour, 1));
    glow.addColorStop(0.35, rgba(colour, 0.35));
    glow.addColorStop(1, rgba(colour, 0));
    ctx.fillStyle = glow;
    ctx.fillRect(0, 0, 64, 64);
  });

const dropSprite = () =>
  sprite('drop', 48, (ctx) => {
    const water = ctx.createRadialGradient(24, 26.4, 0, 24, 24, 24);
    water.addColorStop(0, 'rgba(235, 242, 255, 0.45)');
    water.addColorStop(0.6, 'rgba(200, 215, 235, 0.3)');
    water.addColorStop(0.85, 'rgba(40, 50, 70, 0.5)');
    water.addColorStop(1, 'rgba(40, 50, 70, 0)');
    ctx.fillStyle = water;
    ctx.fillRect(0, 0, 48, 48);
    ctx.fillStyle = 'rgba(255, 255, 255, 0.85)';
    ctx.beginPath();
    ctx.ellipse(19.2, 17.28, 4.32, 2.88, -0.6, 0, 2 * Math.PI);
    ctx.fill();
  });

function addShape(ctx: Context, kind: ParticleKind, { x, y, vx, vy, size, phase }: Particle) {
  if (kind === 'rain') {
    ctx.moveTo(x, y);
    // The streak reaches back over 36 ms of movement: at `vy` 1.4, it is about 50 pixels tall.
    ctx.lineTo(x - vx * 36, y - vy * 36);
    return;
  }
  // Petals rotate, so their width changes.
  const widthShare = kind === 'petals' ? 0.25 + 0.3 * Math.abs(Math.sin(phase * 1.7)) : 1;
  const turn = kind === 'petals' ? phase * 0.8 : 0;
  // Starts at the ellipse's first point, as the path would otherwise get a line from the previous
  // shape.
  ctx.moveTo(x + size * Math.cos(turn), y + size * Math.sin(turn));
  ctx.ellipse(x, y, size, size * widthShare, turn, 0, 2 * Math.PI);
}

/** Draws all particles of the same distance as one shape, which is much faster. */
function drawBands(ctx: Context, { spec, colour, particles }: ParticleField, alpha: number) {
  const { kind } = spec;
  for (const band of [0, 1, 2]) {
    let [count, sizes, alphas] = [0, 0, 0];
    ctx.beginPath();
    for (const particle of particles) {
      if (bandOf(particle.depth) !== band) continue;
      addShape(ctx, kind, particle);
      count++;
      sizes += particle.size;
      alphas += alphaOf(kind, particle);
    }
    if (count === 0) continue;
    // A path has a single colour and width, so the band uses averages: rain at depths 0.4 and 0.5
    // gets (0.42 + 0.46) / 2 = 0.44, times `alpha`.
    const fillColour = rgba(colour, (alphas / count) * alpha);
    if (kind === 'rain') {
      ctx.lineCap = 'round';
      ctx.lineWidth = sizes / count;
      ctx.strokeStyle = fillColour;
      ctx.stroke();
    } else {
      ctx.fillStyle = fillColour;
      ctx.fill();
    }
  }
}

function drawLights(ctx: Context, { spec, colour, particles }: ParticleField, alpha: number) {
  const { kind } = spec;
  const reach = kind === 'fireflies' ? 3 : 2.2;
  ctx.globalCompositeOperation = 'lighter';
  for (const particle of particles) {
    const strength = alphaOf(kind, particle) * alpha;
    if (strength <= 0.01) continue;
    const radius = particle.size * reach;
    ctx.globalAlpha = Math.min(1, strength);
    const [x, y] = [particle.x - radius, particle.y - radius];
    ctx.drawImage(glowSprite(colour), x, y, 2 * radius, 2 * radius);
  }
}

function drawDrops(ctx: Context, drops: readonly Particle[], alpha: number) {
  ctx.globalAlpha = Math.min(1, alpha);
  ctx.strokeStyle = 'rgba(215, 228, 245, 0.24)';
  for (const { x, y, vy, size, phase, age, hold } of drops) {
    if (vy > 0) {
      // The trail grows by 0.04 pixels per millisecond since the drop began to run, and stops at
      // 60 after 1.5 seconds.
      const trail = Math.min(60, (age - hold) * 0.04);
      ctx.lineWidth = size * 0.5;
      ctx.beginPath();
      ctx.moveTo(x, y - size);
      ctx.lineTo(x - Math.sin(phase) * 2, y - size - trail);
      ctx.stroke();
    }
    ctx.drawImage(dropSprite(), x - size, y - size * 1.1, 2 * size, 2.2 * size);
  }
}

export function drawField(ctx: Context, field: ParticleField, alpha: number) {
  if (alpha <= 0.003) return;
  const draw = ['fireflies', 'embers'].includes(field.spec.kind) ? drawLights : drawBands;
  ctx.save();
  draw(ctx, field, alpha);
  ctx.restore();
  if (field.drops.length === 0) return;
  ctx.save();
  drawDrops(ctx, field.drops, alpha);
  ctx.restore();
}
