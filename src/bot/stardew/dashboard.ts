import type { Observation } from './messages';

/** The dashboard's word for each weather of the game. */
const WEATHERS: Readonly<Record<string, string>> = {
  Rain: 'rain',
  GreenRain: 'rain',
  Storm: 'storm',
  Snow: 'snow',
  Wind: 'windy',
};

export function snapshotOf(seen: Observation | undefined): Record<string, unknown> {
  if (!seen) return {};
  const { stamina, maxStamina, health, maxHealth, day, time, timeText, season, year } = seen;
  const { weather, gold, location, x, y, sleeping, held, inventory } = seen;
  return {
    stamina,
    maxStamina,
    health,
    maxHealth,
    day,
    time,
    timeText,
    season,
    year,
    gold,
    location,
    x,
    y,
    sleeping,
    held,
    weather: WEATHERS[weather] ?? 'sunny',
    items: inventory.map(({ slot, name, count }) => ({ slot, name, count })),
  };
}
