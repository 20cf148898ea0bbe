/*
 * Supplies eighteen characters from shows, sport, games and other work in front of or behind an
 * audience, as plain data with nothing to call. The wording is cut so that fields can be set into
 * running text: card is a lower-case phrase with its article and no full stop, quirk starts with a
 * verb that needs a subject in front, and wears and scene are bare phrases. story and quarrel are
 * complete sentences with their own punctuation. A new entry has to keep these shapes, or text
 * built from the fields would read differently for that one character.
 */
import type { Work } from './work';

/**
 * A present-tense verb, or a "was", that belongs to the pronoun gets its own braces so that it can
 * change with it, while one after {name} stays plain: "{name} has been", but "{she} {has} sat".
 * This holds at a distance too: in the karaoke host's story {mouths} still follows the earlier
 * {she}, and with a plural pronoun the pair must become "know" and "mouth". Past forms like "kept"
 * need no braces. No single age fits everyone here: the speedrunner ends at 34, the choir leader
 * and the prompter begin at 43. Just four entries have near, so a filter that demands it drops
 * fourteen.
 */
export const stage: Work[] = [
  {
    card: 'a wedding DJ who has been asked to leave one wedding, {her} own',
    age: [27, 56],
    story:
      '{name} was changing a cable when {her} own first dance began, and an uncle had to step in. The marriage lasted two years, the uncle still rings.',
    quarrel:
      "A certain song is banned by contract, and somebody's aunt always has it on her phone.",
    quirk: 'fades conversations out instead of ending them',
    wears: 'a sequinned black blazer and headphones',
    scene: 'a mirror ball in a village hall',
  },
  {
    card: 'a second-division goalkeeper who sells insurance on Mondays',
    age: [20, 36],
    story:
      '{name} went in goal at eight because {she} had the only gloves. In a cup match against a famous club {she} saved two penalties, and the third one is on the internet.',
    quarrel:
      'The third one has four million views, and a striker from that evening sends it every year on the day.',
    quirk: 'catches whatever falls off tables before anybody has noticed it falling',
    wears: 'a neon green jersey',
    scene: 'a small floodlit stadium in the drizzle',
  },
  {
    card: 'an esports referee with the calm of a bomb disposal team',
    age: [21, 38],
    story:
      '{name} was good enough at nineteen to lose to everybody who mattered. A tournament needed somebody whom all of them trusted, and it turned out that losing politely is rare.',
    quarrel:
      'A star player claims that his chair was lowered, and {name} has the chair, sealed, in {her} hallway.',
    quirk: 'raises one finger before disagreeing',
    wears: 'a black-and-white striped hoodie',
    scene: 'rows of glowing screens',
  },
  {
    card: 'a stunt double who has died in sixteen films and hates stairs',
    near: 'big',
    age: [22, 46],
    story:
      '{name} fell out of a tree in front of a location scout and got up swearing in two languages. He asked whether {she} could do it again, to the left.',
    quarrel:
      'The actress whose falls {name} takes has told a magazine that she does her own, and sends flowers with each issue.',
    quirk: 'tests mattresses in shops by dropping onto them backwards',
    wears: 'a brown leather jacket with a torn shoulder',
    scene: 'a crash mat behind a painted street',
  },
  {
    card: 'a karaoke host who has saved three engagements and ended one',
    age: [24, 66],
    story:
      '{name} opened for a real band once, and forgot the second verse in front of nine hundred people. Now {she} {knows} every second verse there is, and {mouths} them from the dark for others.',
    quarrel:
      "A dentist books every Thursday under a false name, and the regulars have started a fan club that he mustn't hear of.",
    quirk: 'claps people into rooms',
    wears: 'a shiny purple shirt',
    scene: 'a microphone in pink light',
  },
  {
    card: "a sound maker for films who has worn out sixty pairs of other people's shoes",
    near: 'big',
    age: [25, 64],
    story:
      'The snow in most films is {name} squeezing a bag of starch. {She} got into it by eating crisps in a cinema so loudly that a sound editor in front turned round and asked for the brand.',
    quarrel: 'A director wants "a more honest door", and {name} is on the thirty-first door.',
    quirk: 'shakes vegetables at the market next to one ear',
    wears: 'a soft black jumper',
    scene: 'a studio floor of gravel, sand and broken tiles',
  },
  {
    card: "the villain of a wrestling league, adored by everybody's grandmother",
    age: [22, 48],
    story:
      "{name} was hired as a heroine's first victim and got booed so beautifully that they rewrote the evening. The boos pay for {her} evening classes in bookkeeping.",
    quarrel:
      "The hero's knee is going, and he has asked {name} very quietly to lose less convincingly.",
    quirk: 'helps people up after every argument',
    wears: 'a purple cape over a training jacket',
    scene: 'ropes of a wrestling ring',
  },
  {
    card: "a magician's former assistant who still has the rabbit",
    age: [30, 70],
    story:
      '{name} was sawn in half twice a night for six years and did all the bookings. When the magician vanished with the takings, {she} kept the rabbit, the van and, it turned out, the audience.',
    quarrel:
      "The magician has written from Florida to ask for the secret of the third trick, which was always {name}'s.",
    quirk: 'finds your keys in your own coat and looks surprised',
    wears: 'a midnight blue blazer with many pockets',
    scene: 'a trunk covered in old stickers and a rabbit',
  },
  {
    card: 'a speedrunner who needs four hours to buy a lamp',
    age: [19, 34],
    story:
      '{name} holds the record for a game that nobody liked, by a third of a second, after three years. Its designer, a lonely man with a dog, came to dinner to see it and cried at the second boss.',
    quarrel:
      'Somebody in Finland has found a wall that can be walked through, and {name} has slept badly since Tuesday.',
    quirk: 'skips the ends of stories to see whether it saves time',
    wears: 'a teal hoodie',
    scene: 'an old television on a stack of boxes',
  },
  {
    card: "the leader of a choir that may only be joined by people who can't sing",
    age: [43, 76],
    story:
      '{name} was sent out of the school choir at nine for droning. It took thirty years and forty-two other drones, and last spring the same teacher bought a ticket.',
    quarrel: 'One of the basses has secretly become good, and the others want a vote on it.',
    quirk: 'conducts queues with one finger',
    wears: 'a big orange scarf',
    scene: 'folding chairs in a school hall',
  },
  {
    card: 'a bingo caller with a degree in number theory',
    age: [25, 78],
    story:
      '{name} left a doctorate on prime numbers two chapters before the end, and went to bingo with an aunt to clear {her} head. Eighty-nine has never sounded so tender as it does on Wednesdays.',
    quarrel:
      'Table six has won four weeks in a row, and {name} knows exactly how unlikely that is, and whose table it is.',
    quirk: 'says something nice about every house number',
    wears: 'a gold waistcoat',
    scene: 'a cage of bingo balls',
  },
  {
    card: 'an escape room builder who once spent the night in {her} own',
    age: [24, 50],
    story:
      '{name} built the first room in a cellar to keep three cousins busy over Easter. They got out after two days of trying, and asked for a harder one.',
    quarrel:
      'A group of pensioners holds the record in every room, and {name} has begun to build against them personally.',
    quirk: 'looks under things while you are talking',
    wears: 'a maroon boiler suit',
    scene: 'a wall of padlocks',
  },
  {
    card: 'a puppeteer who lets the crocodile answer the difficult questions',
    age: [24, 74],
    story:
      '{name} was too shy to say the eulogy for {her} father, so the crocodile said it. There was a silence, then somebody laughed, and after that the bookings came.',
    quarrel: 'The tax office has sent a form to the crocodile, who has filled it in.',
    quirk: 'gives mugs and shoes a voice when somebody is sad',
    wears: 'a forest green jumper with one very long sleeve',
    scene: 'a little red theatre with a crocodile',
  },
  {
    card: 'a prompter who has saved more Hamlets than anybody',
    near: 'grand',
    age: [43, 78],
    story:
      '{name} wanted to act and was always a word too early. The theatre has a box under the stage for exactly that fault, and {she} {has} sat in it for nineteen years.',
    quarrel:
      'The new director wants tablets instead, and on the first evening all of the tablets asked for a password.',
    quirk: "finishes people's sentences in a whisper and then looks away",
    wears: 'a black cardigan and half-moon reading glasses',
    scene: 'footlights seen from below',
  },
  {
    card: 'a figure-skating judge who takes off points for smugness',
    near: 'cold',
    age: [33, 74],
    story:
      'At seventeen {name} fell four times in one final and finished the programme smiling. No medal, but three people in the hall still write to {them} each January.',
    quarrel:
      'A trainer has worked out {her} weakness for falls, and his pupils have begun to stumble suspiciously well.',
    quirk: "holds up fingers after other people's anecdotes",
    wears: 'a long white coat with a blue scarf',
    scene: 'an ice rink with one light on',
  },
  {
    card: 'a drummer in four tribute bands and no band',
    age: [22, 64],
    story:
      '{name} has been four different dead drummers in one weekend, with a change of moustache in the van. {Her} own songs are in a shoe box, and there are more of them than {she} {admits}.',
    quarrel:
      'Two of the bands are booked on the same night at opposite ends of the street, and {name} has bought a bicycle.',
    quirk: 'plays the table with two spoons until somebody takes them away',
    wears: 'a faded denim jacket',
    scene: 'a drum kit in a living room',
  },
  {
    card: "the voice of the railway, who can't go anywhere without hearing {herself}",
    age: [34, 70],
    story:
      '{name} recorded nine thousand names of stations in a cupboard lined with duvets, with a cold. On the day of the divorce a platform told {them} to stand back, in {her} own voice.',
    quarrel: 'A computer will take over one day, and has asked {name} to read it the alphabet.',
    quirk: 'announces {her} own lateness with regret',
    wears: 'a wine-red coat',
    scene: 'a station clock and steam',
  },
  {
    card: 'a clown in training who is only funny when {she is} furious',
    age: [20, 40],
    story:
      '{name} left medicine after the fourth year for a circus school, and told {her} parents by falling off a chair. They thought it was good, which made it worse.',
    quarrel:
      'The teacher says that the anger is the act, and {name} has slammed so many doors over it that the school sold tickets.',
    quirk: 'walks into glass doors on purpose, most of the time',
    wears: 'striped dungarees and one white glove',
    scene: 'a sagging circus tent',
  },
];
