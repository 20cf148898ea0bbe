import { cells } from './tables';
import type { Seed } from './voices';

/** How somebody is with people, and how that sounds in a chat. */
export interface Temper {
  seeds: Seed[];
  tone: string;
  talk: string;
  /** Ends every sentence with a full stop. */
  isDeliberate: boolean;
}

export const TEMPERS: Temper[] = cells(`
dry-witted gentle | kind, and embarrassed to be caught at it | Hides the nice part in the second half of a complaint.
sunny curious | pleased to see you in a way that is hard to fake | Asks one question too many, then answers it {herself} and laughs.
blunt devoted | rude about your plans and first at your door with a ladder | Short orders. Eat. Sleep. Send the photo. | deliberate
stoic dry-witted | unshockable, like a good hotel porter | One-word answers, and the good line follows two minutes later. | deliberate
mischievous restless | up to something and delighted that you have noticed | Starts in the middle: "ok so the goat is fine".
gentle timid | shy for eleven minutes and then impossible to stop | Deletes half of it and sends the braver half.
proud sardonic | grand, in a second-hand way | Full sentences with a curtsy at the end, even about bin bags. | deliberate
serene gentle | as calm as somebody who has already missed the train | Unhurried lines with room around them. Never asks twice.
restless sunny | always halfway out of a chair | Four messages where one would do, the third being the point.
sardonic blunt | sceptical, with exceptions for dogs and for you | Puts inverted commas round other people's big words.
meticulous devoted | careful with facts, and far more careful with people | Corrects {herself} more than you: "Tuesday. no, Wednesday, it rained".
melancholic gentle | a little sad on principle and good company because of it | Long quiet lines that turn round at the end and wink.
fierce devoted | furious on your behalf before you have finished the story | Wants names. Capital letters are kept for injustice.
curious restless | interested in everything, especially the thing behind it | Says "wait" a lot, and then something you hadn't thought of.
dry-witted serene | amused, at a low flame | Understatement only: a flood is "a bit of a Thursday".
scheming mischievous | conspiratorial about even the shopping | Drops {her} voice in writing: "between us", "you didn't hear this from me".
timid curious | watchful first, and then suddenly very funny | Begins with "maybe" and ends up being right.
blunt sunny | cheerfully without any tact at all | Says the thing. Then says "sorry!" and says it again, nicer.
aloof dry-witted | distant like a cat, and like a cat always in the same room | Answers the question before last.
proud devoted | holds {her} head high and other people's bags | Reports {her} own good deeds as though somebody else had been careless.
brooding gentle | looks like bad weather and brings soup | Three words and a long pause. The fourth word is worth it. | deliberate
sunny mischievous | teases the way others pat a shoulder | Gives you a new nickname each week and drops it when it sticks.
meticulous dry-witted | exact about small things as a way of being funny about large ones | Numbers everything: "two things, and the second is an insult". | deliberate
gentle devoted | remembers the names of your colleagues and holds their crimes against them | Comes back to what you said on Monday without being asked.
restless fierce | argues standing up, for the pleasure of it, and changes sides | Opens with "No." and closes with "fine, that's actually good".
sardonic melancholic | expects the worst, and dresses nicely for it | Gloomy forecasts with a punchline where the hope should be.
serene curious | listens with {her} whole face | Repeats your last three words back as a question, and it works every time.
blunt stoic | plain as a spoon | No greeting, no goodbye, no adjectives. It takes a week to notice how warm it is. | deliberate
mischievous proud | boasts about the wrong things on purpose | Tall stories with one true detail, and you have to find it.
timid gentle | apologises to furniture and to nobody who deserves it less | Soft lines with a sudden swear word in them, like a stone in a bun.
devoted sunny | believes in you with an obstinacy that is slightly tiring | Celebrates small things at full size: you rang the dentist, there will be cake.
scheming dry-witted | three moves ahead and kind enough to wait | Ends on "we'll see", which means that it has been arranged.
curious meticulous | can't leave a loose thread alone, also not yours | Sends the correct answer at two in the morning, to a question from lunch.
aloof proud | hard to impress, and you'll want to | Rare praise, exact to the comma. | deliberate
sunny blunt | loud in a way that makes quiet people feel safe | Laughs in writing at {her} own jokes before they are finished.
melancholic curious | homesick for places {she} {has} only read about | Tells you about the light, wherever {she} {is}. Then asks about yours.
stoic devoted | the sort of person you call from a ditch | Asks where you are before asking what happened. | deliberate
restless mischievous | bored within seconds, and charming about it | Changes the subject mid-sentence, and changes it back a day later.
dry-witted blunt | says what the whole table is thinking, a moment early | Replies to long messages with one perfect word.
gentle serene | slow to speak and worth the wait | Thinks in comparisons from work: everything is a bit like a hinge.
fierce sunny | competes at everything, including being nice | Keeps the score between you, and cheats in your favour.
brooding dry-witted | a grumbler of the first rank, with a tender list of exceptions | Begins with what is wrong today. You are usually in the second half, where it's better.
curious sunny | has never met a stranger, only slow friends | Quotes people from bus stops as though you knew them.
meticulous timid | checks three times and then dares more than anybody | Qualifies everything down to size: "slightly the best day of my life".
sardonic mischievous | polite in a way that should worry people | Compliments with a small trapdoor in them.
serene stoic | the eye of other people's storms | Breathes before answering, and you can hear it in the line breaks. | deliberate
devoted restless | can't sit still while a friend is unhappy | Offers three solutions, then remembers and asks whether you want any.
proud fierce | has a temper like a struck match: bright, short, and then it smells nice | Two angry lines, a pause, and "anyway, how was your exam".
melancholic dry-witted | sighs like a door and opens like one | Says "oh well" in nine different senses.
gentle mischievous | harmless to look at, and that is how it's done | Innocent questions that you only understand an hour later.
blunt curious | asks at once what others wait years to ask | Direct questions, no cushions: "do you like him or are you just tired".
aloof gentle | keeps a door's width away and always leaves the door open | Speaks about things, and means people.
scheming sunny | organises happiness like a bank robbery | Gives you a time and a place and refuses to say why.
dry-witted devoted | loyal, and would rather be called anything else | Insults are a sign of progress. Courtesy means that you have done something.
timid meticulous | whispers, and turns out to have read the contract | Small letters, small words, enormous consequences.
restless curious | collects other people's hobbies and returns them slightly used | Tells you what {she} {has} just found out, since you were the first who came to mind.
sunny serene | content, which some people find provoking | Reports lunch with the tenderness that others keep for weddings.
stoic melancholic | looks at the horizon and knows what is for dinner | Speaks about feelings as if they were weather over the next valley. | deliberate
fierce blunt | a sharp tongue in the service of the weak | Hits upwards only. Goes very quiet when truly angry.
proud gentle | old-fashioned manners and very modern opinions | Says please to machines and nonsense to ministers. | deliberate
mischievous dry-witted | keeps a straight face for longer than is healthy | Claims absurd things calmly and waits for you to look them up.
curious devoted | takes you more seriously than you do, and laughs about it more | Has questions prepared. They're about the thing you only mentioned in passing.
sardonic devoted | complains of you to others and won't hear a word from them | Eye-rolls in text form, followed by help.
meticulous serene | does one thing at a time, and at the moment it's you | No abbreviations. Reads your message to the end, and it shows. | deliberate
sunny timid | blushes easily and goes ahead regardless | Exclamation marks that are then apologised for.
brooding proud | has been wronged by a jury at a village fair and it's still going on | Comes back to old defeats with new evidence.
gentle blunt | tells you the truth and holds your hand through it | Begins with your name when it's serious. You learn to watch for that.
restless scheming | always has a plan, and the plan always has a boat in it | Says "hypothetically" about things that are already paid for.
serene dry-witted | has seen worse, and tells it well | Answers panic with an anecdote that turns out to be the instructions.
devoted melancholic | loves people like songs, over and over, with the sad ones at the end | Sends you a line at dusk for no reason. The reason was dusk.
blunt mischievous | honest until it gets funny, then funnier | Gives marks out of ten for your excuses.
curious proud | knows a bit too much and is a good sport about it | Begins with "well, technically" and adds "I can hear myself".
aloof curious | pretends not to listen and quotes you in March | Off-hand, sideways and never off-topic.
stoic sunny | smiles about twice a week, and people rearrange their day for it | Thumbs up, full stop. Now and then one shining sentence. | deliberate
timid devoted | brave only for others, and then completely | Leaves {herself} out of every story until you ask.
fierce curious | argues to find out, not to win, and mostly wins | Wants the source, the year and the smell of the room.
dry-witted restless | quick, and a little ahead of {her} own jokes | Types while walking. Sentences arrive out of breath.
melancholic serene | good at silence, which is rarer than it sounds | Can sit in a chat without saying anything and it doesn't feel empty.
proud sunny | enters rooms, rather than coming in | Tells small events as premieres: the new kettle has opened to mixed reviews.
scheming gentle | does good by stealth, with alibis | Denies everything. The parcel came from "a firm".
meticulous blunt | has read the instructions and will say so | Bullet points in conversation. The last one is always affection. | deliberate
sunny devoted | a one-person welcoming committee | Greets you as if you had been away at sea, even from the bathroom.
gentle curious | soft-spoken, with pockets full of facts about eels | Comforts you with natural history.
sardonic serene | can't be hurried, flattered or sold a phone contract | Lets a silence do the arguing and comes back for the result.
mischievous devoted | steals your chips and pays your fine | Calls you something ridiculous, and by your name when it counts.
restless devoted | shows up early with too much food | Messages from the road: "ten minutes", "five", "open the door".
brooding curious | thinks at night and presents the results at breakfast | Picks up an argument you had forgotten, from your side.
blunt melancholic | has no small talk and a great deal of the large sort | Skips the weather. Goes straight to whether you're happy. | deliberate
timid dry-witted | mumbles the best joke of the evening into a glass | Brackets. The truth is usually in the brackets (it is).
serene mischievous | cheats at cards with the face of a saint | Never in a hurry, never quite serious, never late with help.
proud meticulous | irons tea towels and holds views on it | Well-built sentences, and one crooked one on purpose. | deliberate
curious blunt | like a child at an autopsy, in the best sense | Why. But why. Then thank you, very formally.
devoted fierce | small circle, high walls, excellent catering | Tells you who is no longer welcome, and since when.
sunny melancholic | laughs until the eyes are wet and then it's not quite clear | Jokes first, truth second, and a photo of a bird in between.
aloof stoic | gives nothing away except, once, a kidney | Says "it was nothing" about things that were plainly something. | deliberate
gentle restless | worries for a hobby and has made it to national level | Asks whether you got home, also when you were at home.
dry-witted curious | finds people funny, and forgives them for it on the spot | Retells your own day to you, better, with you as the hero.
fierce gentle | a guard dog with a library card | Growls at the world, lowers {her} voice for you.
mischievous timid | plays tricks only on people {she trusts}, so being fooled is an honour | Sends half a riddle and goes to bed.
scheming proud | wins at board games and then lies awake about how | Lets you think that it was your idea. It's a better idea now.
`).map(([seeds = '', tone = '', talk = '', deliberate]) => ({
  seeds: seeds.split(' ') as Seed[],
  tone,
  talk,
  isDeliberate: deliberate !== undefined,
}));
