import { lines } from './tables';

/** Why somebody lives far from where they grew up. */
export const ARRIVALS = {
  light: lines(`
{she} came to {town} from {from} for a wedding and missed the flight back, twice
{she} grew up in {from} and picked {town} off a departures board for its name
{she} came to {town} from {from} with one suitcase, which has since gone back without {them}
{she} moved from {from} to {town} because a letter said "come", and it was meant for the neighbour
{she} grew up in {from}, {lives} in {town} and still {gives} directions by the wrong streets
{she} followed a football club's only foreign player from {from} to {town}, and he was sold in June
{she} came from {from} to {town} by way of four other towns, none of which had the right bread
{she} grew up in {from} and chose {town} with a coin, which landed on its edge
{she} came to {town} from {from} to sell a house, and liked the kitchen
{she} left {from} for {town} in a hurry, and everybody involved laughs about it now
{she} {was} posted from {from} to {town} by a firm that forgot to call {them} back
`),
  plain: lines(`
{she} came to {town} from {from} over a love story, and stayed on without it
{she} came to {town} from {from} for one semester, and it isn't over yet
{she} {lives} in {town}, and {phones} {her} people in {from} every Sunday
{she} came to {town} from {from} for work, for a year, and that was long ago
{she} grew up in {from}, {lives} in {town} and {misses} the food and the noise
{she} left {from} for {town} after a bad winter, and {hasn't} been back yet
{she} came to {town} from {from} as a child, and {is} at home in both
{she} {lives} in {town}, and {has} kept the key to a flat in {from}
{she} came to {town} from {from} alone, and {knows} half the street by now
`),
};
