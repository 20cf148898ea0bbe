import { fnv1a } from '#shared/fnv1a';
import { clamp } from '#shared/numbers';
import type { Box, ParticleSpec } from '#shared/rooms/manifest';
import type { ParticleKind } from '#shared/rooms/names';
import { random } from './random';

// Rain, snow and other particles. Lengths are in the room's pixels, and times in milliseconds. The
// same seed and the same steps always produce the same weather.

/** The maximum number of particles in a scene, whatever its pack asks for. */
const MAX_PARTICLES = 160;
/** The longest step, so that the weather continues where it was after a pause. */
export const MAX_STEP_MS = 50;

export interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  size: number;
  /** From 0.35 (far away) to 1 (in front). */
  depth: number;
  phase: number;
  age: number;
  life: number;
  /** How long a drop stays in place before it runs down. */
  hold: number;
}

export interface ParticleField {
  spec: ParticleSpec;
  area: Box;
  colour: string;
  wind: number;
  particles: Particle[];
  /** Drops on the window's glass. */
  drops: Particle[];
  seed: number;
}

interface Kind {
  /** The number of particles per million pixels of the room. */
  rate: number;
  min: number;
  max: number;
  colour: string;
  wind: number;
  /**
   * Sets the properties of a new particle. `speed` grows with the room, and `fresh` is `true` for
   * the first ones.
   */
  spawn(field: ParticleField, particle: Particle, speed: number, fresh: boolean): void;
  /** Adds movement to the particle's own speed. */
  drift?(particle: Particle, dt: number, area: Box): void;
}

/** Returns the height of a new particle: anywhere at first, later just above the view. */
const height = (field: ParticleField, fresh: boolean, size: number) =>
  fresh ? field.area[1] + random(field) * field.area[3] : field.area[1] - size * 2;

/** Returns a position that re-enters on the other side after leaving the view. */
const wrapAround = (at: number, start: number, length: number) =>
  start + ((at - start + length) % length);

const KINDS: Record<ParticleKind, Kind> = {
  rain: {
    rate: 90,
    min: 30,
    max: 140,
    colour: '#d4e0ee',
    wind: 0.18,
    spawn(field, drop, speed, fresh) {
      const [, top, , tall] = field.area;
      drop.vy = (1.1 + random(field) * 0.6) * drop.depth * speed;
      drop.vx = drop.vy * field.wind;
      drop.size = (1.6 + random(field) * 1.6) * drop.depth;
      drop.y = top + random(field) * tall * (fresh ? 1 : -0.2);
    },
  },
  snow: {
    rate: 70,
    min: 24,
    max: 120,
    colour: '#ffffff',
    wind: 0.1,
    spawn(field, flake, speed, fresh) {
      flake.vy = (0.035 + random(field) * 0.05) * flake.depth * speed;
      flake.vx = 0.02 * field.wind * speed;
      flake.size = (3 + random(field) * 4.5) * flake.depth;
      flake.y = height(field, fresh, flake.size);
    },
    drift(flake, dt) {
      flake.x += Math.sin(flake.phase) * 0.018 * flake.depth * dt;
    },
  },
  petals: {
    rate: 32,
    min: 12,
    max: 48,
    colour: '#f6b6c8',
    wind: 0.45,
    spawn(field, petal, speed, fresh) {
      const [left, top, , tall] = field.area;
      petal.vy = (0.045 + random(field) * 0.04) * petal.depth * speed;
      petal.vx = (0.03 + random(field) * 0.03) * field.wind * speed;
      petal.size = (9 + random(field) * 7) * petal.depth;
      petal.y = height(field, fresh, petal.size);
      // With wind, half of the petals come from the side.
      if (fresh || field.wind <= 0.2 || random(field) >= 0.5) return;
      petal.x = left - petal.size * 2;
      petal.y = top + random(field) * tall * 0.7;
    },
    drift(petal, dt) {
      petal.x += Math.sin(petal.phase * 1.3) * 0.03 * petal.depth * dt;
      petal.y += Math.cos(petal.phase * 0.9) * 0.012 * dt;
    },
  },
  fireflies: {
    rate: 9,
    min: 8,
    max: 26,
    colour: '#e4f57a',
    wind: 0,
    spawn(field, fly) {
      fly.vx = fly.vy = 0;
      fly.size = 5 + random(field) * 5;
      fly.y = height(field, true, 0);
    },
    drift(fly, dt, [left, top, wide, tall]) {
      const x = fly.x + Math.sin(fly.phase * 0.7 + fly.size) * 0.012 * dt;
      const y = fly.y + Math.cos(fly.phase * 0.53 + fly.size * 2) * 0.0084 * dt;
      fly.x = wrapAround(x, left, wide);
      fly.y = clamp(y, top + 1, top + tall - 1);
    },
  },
  embers: {
    rate: 40,
    min: 10,
    max: 22,
    colour: '#ffad4a',
    wind: 0,
    // Embers rise from the lower middle, where the fire is.
    spawn(field, ember, speed, fresh) {
      const [left, top, wide, tall] = field.area;
      ember.vy = -(0.07 + random(field) * 0.09) * speed;
      ember.vx = (random(field) - 0.5) * 0.03;
      ember.size = 2 + random(field) * 2.5;
      ember.life = 1400 + random(field) * 1800;
      ember.y = top + tall * (0.7 + random(field) * 0.3);
      ember.x = left + wide * (0.25 + random(field) * 0.5);
      if (fresh) ember.age = random(field) * ember.life;
    },
    drift(ember, dt) {
      ember.x += Math.sin(ember.phase * 2.2) * 0.02 * dt;
    },
  },
  dust: {
    rate: 12,
    min: 10,
    max: 30,
    colour: '#fff3d6',
    wind: 0,
    spawn(field, mote) {
      mote.vx = (random(field) - 0.5) * 0.012;
      mote.vy = (random(field) - 0.5) * 0.008;
      mote.size = 1.5 + random(field) * 2;
      mote.y = height(field, true, 0);
    },
    drift(mote, dt, [left, top, wide, tall]) {
      mote.x = wrapAround(mote.x + Math.sin(mote.phase * 0.4) * 0.004 * dt, left, wide);
      mote.y = wrapAround(mote.y + Math.cos(mote.phase * 0.31) * 0.003 * dt, top, tall);
    },
  },
};

export function particleCount({ kind, density = 1 }: ParticleSpec, [, , width, height]: Box) {
  const { rate, min, max } = KINDS[kind];
  const usual = clamp((rate * width * height) / 1_000_000, min, max);
  return Math.max(1, Math.round(usual * clamp(density, 0.1, 3)));
}

/** Reduces the numbers proportionally if their sum exceeds `max`. */
export function fitCounts(wanted: readonly number[], max = MAX_PARTICLES) {
  const sum = wanted.reduce((total, count) => total + count, 0);
  return sum <= max
    ? [...wanted]
    : wanted.map((count) => Math.max(1, Math.floor((count * max) / sum)));
}

function spawn(field: ParticleField, particle: Particle, fresh: boolean) {
  const [left, , wide, tall] = field.area;
  particle.depth = 0.35 + random(field) * 0.65;
  particle.phase = random(field) * 2 * Math.PI;
  particle.age = 0;
  particle.life = Number.POSITIVE_INFINITY;
  particle.x = left + random(field) * wide;
  KINDS[field.spec.kind].spawn(field, particle, clamp(tall / 1000, 0.5, 2), fresh);
}

function spawnDrop(field: ParticleField, drop: Particle, fresh: boolean) {
  const [left, top, wide, tall] = field.area;
  drop.x = left + random(field) * wide;
  drop.y = top + random(field) * tall * (fresh ? 1 : 0.6);
  drop.size = 5 + random(field) * 6;
  drop.vy = 0;
  drop.phase = random(field) * 2 * Math.PI;
  drop.age = 0;
  drop.hold = 400 + random(field) * 5000;
  drop.life = drop.hold + 2500 + random(field) * 4000;
}

const newParticle = (): Particle => ({
  x: 0,
  y: 0,
  vx: 0,
  vy: 0,
  size: 1,
  depth: 1,
  phase: 0,
  age: 0,
  life: Number.POSITIVE_INFINITY,
  hold: 0,
});

/** Creates the particles of a layer. Their positions depend on `key`. */
export function createField(
  spec: ParticleSpec,
  area: Box,
  key: string,
  count = particleCount(spec, area),
): ParticleField {
  const { kind, colour = KINDS[kind].colour, wind = KINDS[kind].wind } = spec;
  const drops = kind === 'rain' && spec.glass ? clamp(Math.round(count / 6), 6, 18) : 0;
  const field: ParticleField = {
    spec,
    area,
    colour,
    wind: clamp(wind, -1, 1),
    particles: Array.from({ length: count }, newParticle),
    drops: Array.from({ length: drops }, newParticle),
    seed: fnv1a(key) | 0 || 1,
  };
  for (const particle of field.particles) spawn(field, particle, true);
  for (const drop of field.drops) spawnDrop(field, drop, true);
  return field;
}

function isGone({ area }: ParticleField, { x, y, size, age, life }: Particle) {
  const [left, top, wide, tall] = area;
  const margin = size * 3 + 4;
  return (
    age >= life ||
    y > top + tall + margin ||
    y < top - tall - margin ||
    x < left - 2 * margin ||
    x > left + wide + 2 * margin
  );
}

function moveDrop(field: ParticleField, drop: Particle, dt: number) {
  drop.age += dt;
  if (drop.age > drop.hold) {
    drop.vy = 0.02 + (0.5 + 0.5 * Math.sin(drop.age * 0.004 + drop.phase)) * 0.09;
    drop.y += drop.vy * dt;
    drop.x += Math.sin(drop.age * 0.0021 + drop.phase) * 0.006 * dt;
  }
  const [, top, , tall] = field.area;
  if (drop.age >= drop.life || drop.y > top + tall) spawnDrop(field, drop, false);
}

/** Moves all particles. Those that have left the view start again. */
export function stepField(field: ParticleField, ms: number) {
  const dt = clamp(ms, 0, MAX_STEP_MS);
  if (dt === 0) return;
  for (const particle of field.particles) {
    particle.age += dt;
    particle.phase += dt * 0.0016;
    particle.x += particle.vx * dt;
    particle.y += particle.vy * dt;
    KINDS[field.spec.kind].drift?.(particle, dt, field.area);
    if (isGone(field, particle)) spawn(field, particle, false);
  }
  for (const drop of field.drops) moveDrop(field, drop, dt);
}

/** Advances the weather by a while, for a still picture. */
export function settle(field: ParticleField, ms = 3000) {
  for (let passed = 0; passed < ms; passed += MAX_STEP_MS) stepField(field, MAX_STEP_MS);
  return field;
}
