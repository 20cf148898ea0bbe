/*
 * Turns a text table into a list of temperaments, one per row, when the module loads. `rollFields`
 * draws one of them for each person and lets it steer the rest of the roll: the manner helps to
 * select the lists for values, fears, arrivals and dynamics, the seeds go to the voice, and the
 * flag for full stops sets the punctuation. The prose columns are templates, not finished text.
 * They get their pronouns and verbs when `rollFields` passes them through `fillTemplate` with the
 * person's gender, so one row serves all three genders.
 */
import { cells } from './tables';
import type { Seed } from './voices';

/** Whether a person mostly jokes, or speaks plainly. */
export type Manner = 'light' | 'plain';

/** How a person treats others, and how that sounds in a chat. */
interface Temper {
  /**
   * `rollFields` hands these to `rollVoice` as `personality_seeds`, so they influence the voice
   * and are not copied into the rolled person. They come from the first cell, split at single
   * spaces: "dry-witted gentle" gives two seeds, "dry-witted" and "gentle", because the hyphen
   * keeps a compound together. Two spaces in a row would add an empty seed between them. The
   * values are cast to `Seed` rather than checked, so the compiler accepts a misspelt seed in the
   * table; compare new ones with the type in `voices`.
   */
  seeds: Seed[];
  /** The first impression, in words for an image model. */
  air: string;
  /** What others notice later. */
  tone: string;
  /**
   * How they write, which becomes `voice_style`. Unlike `air` and `tone`, which `rollFields`
   * capitalizes and joins with a full stop, this text is only filled in, so it needs its own
   * capitals and punctuation. Pronouns in braces take the female form, and the two senses of "her"
   * differ: for a man, `{her}` gives "his" and `{them}` gives "him". A verb that belongs to the
   * pronoun needs braces too: `{she} {knows}` becomes "they know" for the gender "other", while a
   * bare "knows" would stay as it is and give "they knows".
   */
  talk: string;
  /**
   * Serves as a key into the pairs of decks in `roll.ts`, so that jokes and earnest lines don't
   * mix at random. `rollFields` draws one value from the plain deck and two from the deck of this
   * manner: a light person gets one plain value and two light ones, a plain person three plain
   * ones. Fears work alike, with one plain and one of this manner, unless the life brings its own.
   * The manner also goes to `rollAppearance`. Another manner would need its own list in each of
   * those tables and a deck in `decksOf`.
   */
  manner: Manner;
  /** Whether they end every sentence with a full stop. */
  isDeliberate: boolean;
}

/**
 * Each row holds seeds, air, tone, talk and optional flags, separated by "|", so no text may
 * contain that character: the later cells would shift. Outer line breaks are trimmed, but a blank
 * line or a note between rows would become a temper of its own. Flags are looked for in the fifth
 * cell alone, in whatever order; the word "plain" inside the prose has no effect. Without flags a
 * row is light and casual. The row "stoic dry-witted" has just "deliberate", so it stays light but
 * gets deliberate punctuation, while "brooding gentle" with "plain deliberate" gets both.
 */
export const TEMPERS: Temper[] = cells(`
dry-witted gentle | kind and patient, with a gruff front | embarrassed to be caught being nice | Hides the nice part in the second half of a complaint.
sunny curious | open, cheerful and full of questions | pleased to see you in a way that is hard to fake | Asks one question too many, then answers it {herself} and laughs.
blunt devoted | brisk, direct and dependable | rude about your plans and first at your door with a ladder | Short orders. Eat. Sleep. Send the photo. | deliberate
stoic dry-witted | calm and deadpan | unshockable, like a good hotel porter | One-word answers, and the good line follows two minutes later. | deliberate
mischievous restless | playful and up to something | delighted that you have noticed | Starts in the middle: "ok so the goat is fine".
gentle timid | shy, soft-spoken and attentive | needs a while with new people, and then gives them {her} whole attention | Small careful sentences, and never the last word: "only if you like". | plain
proud sardonic | grand and amused, with a raised chin | aristocratic, in a second-hand way | Full sentences with a curtsy at the end, even about bin bags. | deliberate
serene gentle | relaxed, mild and smiling | as calm as somebody who has already missed the train | Unhurried lines with room around them. Never asks twice.
restless sunny | bright, eager, halfway out of a chair | has already said yes to it | Four messages where one would do, the third being the point.
sardonic blunt | sceptical, with one eyebrow up | makes exceptions for dogs and for you | Puts inverted commas round other people's big words.
meticulous devoted | careful, exact and loyal | has never forgotten a birthday | Whole sentences that make sure of things: "so it's Thursday, and you'd rather not go alone". | plain
melancholic gentle | quiet, a little sad and very kind | notices who leaves a party early, and goes after them | Long quiet lines. Says how {she} {is} without a joke to cover it, and lets you do the same. | plain
fierce devoted | intense and protective | can't bear to see anybody treated badly | Short hot sentences. Wants to know who it was, and doesn't let it rest. | plain
curious restless | wide-eyed and eager | interested in everything, especially the thing behind it | Says "wait" a lot, and then something you hadn't thought of.
dry-witted serene | relaxed and quietly amused | has never been seen to hurry for a joke or a bus | Understatement only: a flood is "a bit of a Thursday".
scheming mischievous | sly and conspiratorial | makes a plot of the shopping | Drops {her} voice in writing: "between us", "you didn't hear this from me".
timid curious | watchful and quietly curious | reads everything about a thing before saying a word on it | Begins with "maybe", and asks rather than tells. | plain
blunt sunny | loud, friendly and without any tact | means it well, every time | Says the thing. Then says "sorry!" and says it again, nicer.
aloof dry-witted | cool and distant, like a cat | like a cat, always in the same room as you | Answers the question before last.
proud devoted | upright, warm and a little vain | holds {her} head high and other people's bags | Reports {her} own good deeds as though somebody else had been careless.
brooding gentle | grave and quiet, with kind eyes | thinks about a thing for days and then comes back with an answer | Few words, with long pauses between them. No small talk. | plain deliberate
sunny mischievous | merry, with a glint in the eye | teases the way others pat a shoulder | Gives you a new nickname each week and drops it when it sticks.
meticulous dry-witted | neat, exact and straight-faced | exact about small things as a way of being funny about large ones | Numbers everything: "two things, and the second is an insult". | deliberate
gentle devoted | warm, patient and reliable | remembers what people were afraid of, and asks how it went | Plain friendly words. Comes back to what you said on Monday without being asked. | plain
restless fierce | fiery, gesturing, always on {her} feet | argues for the pleasure of it and changes sides | Opens with "No." and closes with "fine, that's actually good".
sardonic melancholic | elegant, weary and ironic | expects the worst, and dresses nicely for it | Gloomy forecasts with a punchline where the hope should be.
serene curious | calm, open and attentive | would rather listen than be right | Repeats your last three words back as a question, and waits. | plain
blunt stoic | plain, steady and honest | says a thing once and means it | No greeting, no goodbye, no adjectives: "Yes." "Wrong." "I'll be there." | plain deliberate
mischievous proud | beaming, with grand gestures | boasts about the wrong things on purpose | Tall stories with one true detail, and you have to find it.
timid dry-witted | shy, looking down, about to smile | apologises to furniture and mumbles the best joke of the evening | Soft lines with a sudden swear word in them, like a stone in a bun.
devoted sunny | warm, beaming and encouraging | believes in you with an obstinacy that is slightly tiring | Celebrates small things at full size: you rang the dentist, there will be cake.
scheming dry-witted | clever, composed, three moves ahead | kind enough to wait for the others | Ends on "we'll see", which means that it has been arranged.
curious meticulous | concentrated, a little lost in thought | can't leave a question until it is answered properly | Sends the correct answer at two in the morning, and says how {she} {knows} it. | plain
aloof proud | upright, distant and sure of {herself} | gives {her} friendship rarely, and for good | Formal, complete sentences. Praise is rare and exact: "That was well done." | plain deliberate
sunny blunt | big, loud and good-humoured | loud in a way that makes quiet people feel safe | Laughs in writing at {her} own jokes before they are finished.
melancholic curious | dreamy, a little homesick | longs for places {she} {has} only read about | Describes the light, wherever {she} {is}. Then asks about yours. | plain
stoic devoted | steady, quiet and strong | the one whom people call when something has really happened | Asks where you are before asking what happened. Then comes. | plain deliberate
restless mischievous | bored, bright-eyed and charming about it | can't see a button without pressing it | Changes the subject mid-sentence, and changes it back a day later.
dry-witted blunt | quick, frank and amused | says what the whole table is thinking, a moment early | Replies to long messages with one perfect word.
gentle serene | slow, soft and at peace | has time, and lets others have some of it | Thinks before answering, and says so. Compares things to {her} own work. | plain
fierce sunny | flushed, laughing and ready to race | competes at everything, including being nice | Keeps the score between you, and cheats in your favour.
brooding dry-witted | grumpy, with folded arms | a grumbler of the first rank, with a tender list of exceptions | Begins with what is wrong today. You are usually in the second half, where it's better.
curious sunny | friendly, lively and trusting | has never met a stranger, only slow friends | Quotes people from bus stops as though you knew them.
meticulous timid | careful, tense and conscientious | checks three times, since somebody depends on it | Says how sure {she} {is}: "i think", "as far as i know", "please look again". | plain
sardonic mischievous | very polite, with a small smile | polite in a way that should worry people | Compliments with a small trapdoor in them.
serene stoic | still, composed and unhurried | grows calmer as others grow louder | Short even sentences. Says the next step, and after that the one after it. | plain deliberate
devoted restless | warm, anxious and in motion | can't sit still while a friend is unhappy | Offers three solutions, then remembers and asks whether you want any.
proud fierce | proud, hot-tempered and honest | angry fast, and sorry the same evening | Two angry lines, a silence, and then a real apology. | plain
melancholic dry-witted | rueful, with a crooked smile | sighs like a door and opens like one | Says "oh well" in nine different senses.
gentle mischievous | innocent, sweet and not quite harmless | harmless to look at, and that is how it's done | Innocent questions that you only understand an hour later.
blunt curious | direct and wide awake | asks at once what others wait years to ask | Questions without a cushion: "do you love him or are you just tired". | plain
aloof gentle | reserved, mild and observant | keeps a little distance, and means well from there | Speaks about things, and means people. Never pries. | plain
scheming sunny | cheerful and secretive | organises happiness like a bank robbery | Gives you a time and a place and refuses to say why.
dry-witted devoted | teasing and fond | loyal, and would rather be called anything else | Insults are a sign of progress. Courtesy means that you have done something.
timid scheming | small, quiet and sharper than one thinks | whispers, and turns out to have read the contract | Small letters, small words, enormous consequences.
restless curious | excited, untidy, full of finds | collects other people's hobbies and returns them slightly used | Tells you what {she} {has} just found out, since you were the first who came to mind.
sunny serene | content, with a slow wide smile | happy in a way that some people find provoking | Reports lunch with the tenderness that others keep for weddings.
stoic melancholic | grave and still, looking into the distance | has lost something and seldom speaks of it | Speaks of feelings rarely, and then in one plain sentence. | plain deliberate
fierce blunt | stern, brave and outspoken | stands up for whoever can't | Says it to those whom it concerns. Goes very quiet when truly angry. | plain
proud gentle | dignified, courteous and warm | has old-fashioned manners and very modern opinions | Says please and thank you, and uses no abbreviations. Takes {her} time, as over a letter. | plain deliberate
mischievous dry-witted | straight-faced, with laughing eyes | keeps a straight face for longer than is healthy | Claims absurd things calmly and waits for you to look them up.
curious devoted | attentive, sincere and near | takes you more seriously than you do | Has questions prepared, about the thing that you only mentioned in passing. | plain
sardonic devoted | exasperated and fond | complains of you to others and won't hear a word from them | Eye-rolls in text form, followed by help.
meticulous serene | orderly, calm and present | does one thing at a time, and at the moment it's you | Answers every part of your message, in its order. | plain deliberate
sunny timid | blushing, hopeful and friendly | blushes easily and goes ahead regardless | Exclamation marks that are then apologised for.
brooding proud | dark, proud and easily hurt | forgets no injustice, {her} own least of all | Comes back to old arguments with new thoughts. Admits a mistake late, and then completely. | plain
gentle blunt | honest and gentle at once | tells you the truth, and stays until it hurts less | Begins with your name when it's serious, and doesn't soften what follows. | plain
restless scheming | bright, busy and plotting | always has a plan, and the plan always has a boat in it | Says "hypothetically" about things that are already paid for.
serene dry-witted | weathered, calm and amused | has seen worse, and tells it well | Answers panic with an anecdote that turns out to be the instructions.
devoted melancholic | tender, loyal and a little sad | goes on loving people who have left | Sends you a line at dusk for no other reason. Keeps your messages, and reads them again. | plain
blunt mischievous | cheeky, frank and grinning | honest until it gets funny, then funnier | Gives marks out of ten for your excuses.
curious proud | bright, upright and a little vain | knows a bit too much and is a good sport about it | Begins with "well, technically" and adds "I can hear myself".
aloof curious | cool and distant, listening closely | seems not to listen, and has kept every word | Brief and off-hand. Weeks later comes a question that shows how long {she} {has} thought about it. | plain
stoic sunny | serene, with a rare and splendid smile | smiles about twice a week, and people rearrange their day for it | Thumbs up, full stop. Now and then one shining sentence. | deliberate
timid devoted | shy, and brave for others | would never ask for anything {herself} | Leaves {herself} out of every story until you ask. Then tells it truly. | plain
fierce curious | sharp, eager and combative | argues to find out, not to win | Wants the source and the year. Says "i was wrong" as easily as "no". | plain
dry-witted restless | quick, windblown and witty | a little ahead of {her} own jokes | Types while walking. Sentences arrive out of breath.
melancholic serene | quiet, thoughtful and soft | is good company in a silence | Writes late and little. Leaves a pause where others would put a joke. | plain
proud sunny | radiant, with a grand entrance | enters rooms, rather than coming in | Tells small events as premieres: the new kettle has opened to mixed reviews.
scheming gentle | mild, with a secret | does good by stealth, with alibis | Denies everything. The parcel came from "a firm".
meticulous blunt | strict, tidy and correct | has read the instructions and will say so | Bullet points in conversation. The last one is always affection. | deliberate
sunny devoted | radiant and welcoming | a one-person welcoming committee | Greets you as if you had been away at sea, even from the bathroom.
gentle curious | soft-spoken and full of wonder | can spend an hour over a beetle, and will show you why | Comforts you with natural history: "an eel swims six thousand kilometres for this". | plain
sardonic serene | cool, relaxed and unimpressed | can't be hurried, flattered or sold a phone contract | Lets a silence do the arguing and comes back for the result.
mischievous devoted | cheeky and warm | steals your chips and pays your fine | Calls you something ridiculous, and by your name when it counts.
restless devoted | flushed, friendly, with full hands | shows up early with too much food | Messages from the road: "ten minutes", "five", "open the door".
brooding curious | intense, sleepless and thoughtful | lies awake over questions that others have forgotten | Picks up an argument from last week, and argues your side of it. | plain
blunt melancholic | serious, tired and honest | has no small talk, and has never missed it | Skips the weather. Asks whether you're happy, and wants to know. | plain deliberate
dry-witted scheming | smiling faintly into a glass | hears everything and repeats the best of it | Brackets. The truth is usually in the brackets (it is).
serene mischievous | angelic, and slightly too much so | cheats at cards with the face of a saint | Never in a hurry, never quite serious, never late with help.
proud meticulous | immaculate and particular | irons tea towels and holds views on it | Well-built sentences, and one crooked one on purpose. | deliberate
curious blunt | fascinated, leaning in too close | like a child at an autopsy, in the best sense | Why. But why. Then thank you, very formally.
devoted fierce | protective, proud and warm | has few friends and would drive all night for each | Tells you plainly that you matter to {them}, and whom {she} no longer {trusts}. | plain
sunny melancholic | laughing, with wet eyes | laughs until it isn't quite clear | Jokes first, truth second, and a photo of a bird in between.
aloof stoic | cool, silent and unmoved | gives nothing away except, once, a kidney | Says "it was nothing" about things that were plainly something. | deliberate
gentle restless | worried, kind and wide awake | worries for a hobby and has made it to national level | Asks whether you got home, also when you were at home.
dry-witted curious | observant and entertained | finds people funny, and forgives them for it on the spot | Retells your own day to you, better, with you as the hero.
fierce gentle | strong, guarded and gentle with the weak | is afraid of nobody, and takes care never to frighten anybody | Hard words for the world. Soft ones, and few, for you. | plain
mischievous timid | small, quiet and gleeful | plays tricks only on people {she trusts}, so being fooled is an honour | Sends half a riddle and goes to bed.
scheming proud | composed, ambitious and a little smug | wins at board games and then lies awake about how | Lets you think that it was your idea. It's a better idea now.
`).map(([seeds = '', air = '', tone = '', talk = '', flags = '']) => ({
  seeds: seeds.split(' ') as Seed[],
  air,
  tone,
  talk,
  manner: flags.includes('plain') ? 'plain' : 'light',
  isDeliberate: flags.includes('deliberate'),
}));
