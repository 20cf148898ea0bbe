import type { Senses } from '../body';
import { A_BED } from './land/landmarks';
import { Vec3 } from './libraries';
import type { Self } from './self';
import { distanceFrom, isCovered } from './sight';

const LOOK_MS = 2000;
const LOOK_STEPS = 3;
const ROOM = 8;
const RECENT_MS = 15_000;
/** Somebody who swung an arm this close and this recently has hit her. */
const BLOW_STEPS = 4;
const BLOW_MS = 700;
/** After this time, the program has reported whether a new player is a companion. */
const INTRODUCED_MS = 5000;
const DUSK = 12_800;
const DAWN = 23_000;

/** Reports what happens around her and to her. */
export function reportSurroundings(self: Self, senses: Senses): { end(): void } {
  const { bot, company, creatures, kept, land, landmarks, legs, places } = self;
  let health = bot.health;
  let hurtReportedAt = 0;
  let swing = { name: '', at: 0 };
  let isNight: boolean | undefined;

  bot.on('entitySwingArm', (somebody) => {
    if (somebody.username && somebody !== bot.entity && distanceFrom(bot, somebody) < BLOW_STEPS) {
      swing = { name: somebody.username, at: Date.now() };
    }
  });
  bot.on('health', () => {
    const isHurt = bot.health > 0 && bot.health < health - 0.5;
    health = bot.health;
    if (!isHurt) return;
    const byPerson = Date.now() - swing.at < BLOW_MS;
    if (!byPerson) creatures.findAttacker();
    if (
      legs.isReflexRunning ||
      Date.now() - hurtReportedAt < RECENT_MS ||
      creatures.threats.length > 0
    )
      return;
    hurtReportedAt = Date.now();
    const who = company.call(swing.name);
    senses.noticed(
      byPerson ? `${who} hit you.` : 'Something hurt you: a fall, fire or hunger.',
      'later',
    );
  });
  bot.on('playerJoined', ({ username }) => {
    if (username === bot.username) return;
    const notice = () => senses.noticed(`${company.call(username)} joined the world.`, 'later');
    setTimeout(notice, INTRODUCED_MS);
  });
  bot.on('playerLeft', ({ username }) => {
    if (username !== bot.username)
      senses.noticed(`${company.call(username)} left the world.`, 'later');
  });

  /** Remembers landmarks, and the player's home: under a roof with a bed. */
  const lookAround = () => {
    const { player } = company;
    const { position } = bot.entity;
    const home = `${company.playerLabel}'s house`;
    const mayLiveHere = player && !places.all.has(home) && isCovered(bot, player.position);
    if (!land.isKnown || (!mayLiveHere && position.distanceTo(looked) < LOOK_STEPS)) return;
    looked = position.clone();
    const bed = landmarks.all.find(([words]) => words === A_BED)?.[1];
    if (mayLiveHere && bed && bed.distanceTo(player.position) < ROOM)
      places.name(home, player.position);
  };
  let looked = new Vec3(0, Infinity, 0);

  const timer = setInterval(() => {
    company.look();
    lookAround();
    const { timeOfDay } = bot.time;
    const wasNight = isNight;
    isNight = timeOfDay > DUSK && timeOfDay < DAWN;
    if (wasNight === undefined || wasNight === isNight || kept.dimension !== 'overworld') return;
    senses.noticed(isNight ? 'Night falls: monsters come out.' : 'The sun is up.', 'later');
  }, LOOK_MS);
  return { end: () => clearInterval(timer) };
}
