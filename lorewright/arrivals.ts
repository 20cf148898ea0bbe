import { lines } from './tables';

/** Why somebody lives far from where they grew up. */
export const ARRIVALS = lines(`
{name} came from {from} for a wedding and missed the flight back, twice
{name} grew up in {from} and picked the town off a departures board for its name
{name} came from {from} with one suitcase, which has since gone back without {them}
{name} left {from} over a love story and stayed on without it
{name} came from {from} for one semester, and it isn't over yet
{name} is from {from}, and phones it every Sunday to hear what the weather is missing
{name} moved here from {from} because a letter said "come", and it was meant for the neighbour
{name} grew up in {from} and still gives directions by its streets when tired
{name} followed a football club's only foreign player here from {from}, and he was sold in June
{name} came from {from} by way of four other towns, none of which had the right bread
{name} is from {from} and learned the language here from a landlady who only swore
{name} was posted here from {from} by a firm that forgot to call {them} back
{name} has an old friend in {from} who sends food with anybody who happens to travel
{name} chose between {from} and here with a coin, and says that it landed on its edge
{name} came from {from} to sell a house and liked the kitchen
{name} left {from} in a hurry, and everybody involved laughs about it now
`);
