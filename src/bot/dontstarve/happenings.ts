import type { Arrival, Speaker } from '../body';
import { guestName, isGuestIn } from '../guests';
import { plain } from './itemWords';
import type { Happening } from './messages';
import type { Survivor } from './survivor';

const REPEAT_AFTER_MS = 60_000;
const BADLY_HURT = 0.35;

const LIGHT: Readonly<Record<string, string>> = {
  crafted: 'You made a torch.',
  built: 'You built a fire.',
};

const PHASES: Readonly<Record<string, string>> = {
  dusk: 'Dusk falls. At night whoever stands without a light dies, and only beside a fire can you chop wood.',
  night: 'Night falls.',
};

type Notice = [what: string, when: 'soon' | 'later'];

/** Describes what her body did by itself. Returns `undefined` for trifles. */
function habit(
  { what, did, item, threat }: Extract<Happening, { kind: 'survival' }>,
  player: string,
): Notice | undefined {
  switch (what) {
    case 'retreat':
      return ['You are badly hurt, and run.', 'soon'];
    case 'dark':
      return ['It is dark where you are, and you look for a light.', 'soon'];
    case 'defend':
      return [`You defend ${player} against a ${plain(threat)}.`, 'later'];
    case 'fightback':
      return [`A ${plain(threat)} attacks you, and you fight back.`, 'later'];
    case 'attackers':
      return [`You hear ${plain(threat)}s that will attack soon.`, 'soon'];
    case 'freezing':
      return [
        'You are freezing, which soon kills. A fire warms you, and warm clothes keep the cold out.',
        'soon',
      ];
    case 'overheating':
      return [
        'You are overheating, which soon kills. Only a fire that cools helps, and a campfire makes it worse.',
        'soon',
      ];
    case 'drain':
      return [
        `You keep losing health, though nothing attacks you${did === 'wet' ? ': being wet may be why. A fire dries you' : ''}.`,
        'soon',
      ];
    case 'cutoff':
      return [`There is no way to walk to ${player}, so you can't follow.`, 'soon'];
    case 'ate':
      return [`You ate ${plain(item)}.`, 'later'];
    case 'heal':
      return [`You healed yourself with ${plain(item)}.`, 'later'];
    case 'bed':
      return ['You went to bed, since the player sleeps.', 'later'];
    case 'light':
      return LIGHT[did] ? [LIGHT[did], 'later'] : undefined;
    default:
      return undefined;
  }
}

/** Whether a whisper may be for her. The game has no recipient: all players nearby can read it. */
function isWhisperForHer({ sight }: Survivor, speaker: Speaker, userid: string): boolean {
  if (!isGuestIn(sight.frame?.world.guests)) return true;
  const people = sight.around.filter(({ n }) => n !== undefined);
  const isNear = people.some(({ u }) => u === userid);
  return isNear && (speaker === 'player' || people.length === 1);
}

/** Reports what happens to this body, and what people say near it. */
export function reportHappenings(
  survivor: Survivor,
  isPlayer: (userid: string) => boolean,
  arrival: Arrival,
): void {
  const { senses, init } = arrival;
  const reportedAt = new Map<string, number>();
  /** Skip repeats: some events occur every second. */
  const notice = (what: string, when: 'once' | 'soon' | 'later') => {
    if (Date.now() - (reportedAt.get(what) ?? 0) < REPEAT_AFTER_MS) return;
    reportedAt.set(what, Date.now());
    senses.noticed(what, when);
  };
  const nameOf = (userid: string, name: string) =>
    isPlayer(userid) ? init.preferred_name : guestName(name);
  survivor.on((happening) => {
    switch (happening.kind) {
      case 'chat': {
        const { userid, name, text, whisper } = happening;
        // Go by the id: anybody can take the player's or a companion's name.
        const speaker = isPlayer(userid) ? 'player' : 'stranger';
        if (!whisper) return senses.heard(speaker, name, text);
        if (!isWhisperForHer(survivor, speaker, userid)) return;
        // Answers to the player go by the id too, and guests are looked up by their names.
        return senses.heard(speaker, speaker === 'player' ? userid : name, text, true);
      }
      case 'attacked': {
        const { label, isplayer, userid, healthpct } = happening;
        const who = isplayer
          ? nameOf(userid, label)
          : label === 'darkness'
            ? 'The darkness'
            : `A ${plain(label)}`;
        return notice(`${who} hit you.`, healthpct < BADLY_HURT || isplayer ? 'soon' : 'later');
      }
      case 'playerdied': {
        const who = nameOf(happening.userid, happening.name);
        const what = `${who} has died, and becomes a ghost. A telltale heart, given to the ghost, brings ${who} back.`;
        // Don't use `notice`, which skips repeats: revived players often die again soon.
        return senses.noticed(what, isPlayer(happening.userid) ? 'once' : 'soon');
      }
      case 'phase': {
        const what = PHASES[happening.phase] ?? `Day ${happening.day} begins.`;
        return notice(what, happening.phase === 'dusk' ? 'soon' : 'later');
      }
      case 'survival': {
        const news = habit(happening, nameOf(happening.userid, happening.player));
        if (news) notice(...news);
        return;
      }
    }
  });
}
