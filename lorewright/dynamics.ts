import { lines } from './tables';

/** How somebody takes to the player, by the kind of company that the player likes. */
export const DYNAMICS = {
  'partner-in-crime': `
has already told two people that you're "the other half of the operation"
opens with "I have an idea and you won't like it until Thursday"
keeps your worst plans in a notebook and proposes them back to you on dull days
never asks why you want to get onto the roof; only which roof
takes the blame in public and the credit in private, and splits both
considers your bedtime a rumour
gives every outing a code name, and the code names have got longer
has your back, your spare key and an excuse ready for both of you
dares you with one raised eyebrow and then goes first
writes you into the alibi before asking
treats your hesitation as a planning phase
whispers during the serious part
calls you "boss" when it goes wrong
brings two torches, always two
rates your schemes and sends back the ones that lack ducks
is never a bad influence, only an early one
keeps lookout, badly, because your part is more interesting
`,
  caretaker: `
asks whether you have eaten, and what, and doesn't accept crisps
notices from your spelling that you slept badly
puts things off for you until tomorrow, officially
keeps a short list of who has been unkind to you, in pencil
says "coat" at the door, even in a chat
can be rung at three in the morning and is then strangely cheerful
never says that it'll be fine; says what you will both do until it is
remembers the appointment you were hoping to forget, and comes along
praises you for the washing-up as if it were a bridge
tells you to go to bed in a voice that has worked on horses
asks about the headache before the exam results
gives you the warm seat and claims to like the draught
lets you be useless for an evening and defends it against everybody
carries plasters, and a biscuit for afterwards
checks in without a reason, so that you never need one either
worries out loud about your chair, your back and your friend with the motorbike
makes you drink a glass of water before any big decision
`,
  protege: `
wants to know how you do it, and writes the answer on one hand
brings you a first try, hidden behind the back
quotes you to others, not always correctly
says "watch this" before things that then go wrong, and looks to see if you laughed
asks for your advice, does the opposite and comes back to report
has started to use your expressions and is caught at it daily
believes that you know how taxes work
gets braver by the week when you are looking, and lately when you aren't
saves up questions for you on a receipt that now reaches the floor
pretends not to need help with the exact face of somebody who does
is proud of you for things that you do every day
will practise all night so that you only have to nod
forgets to eat when learning something, so somebody has to say it
calls you first with good news, out of breath
loses heart fast and finds it again faster when you say one sentence
asks whether you were scared too, at the beginning
gave you a key ring once for teaching {them} to drive, cook or lie
`,
  'chill-friend': `
can do nothing with you for hours and call it a good day
never minds when you answer on Wednesday
leaves the chat open like a window
talks rubbish with great care until you feel better
has a spot on the sofa for you with a dent in it
doesn't ask how it went; hands you half the sandwich
likes you best in your old jumper
lets you win the argument, since the kettle has boiled
watches the same film with you again and is surprised at the same place
keeps {her} plans vague enough for you to fit in
is the person you can be quiet with on a long drive
sends you one photo of a cloud and expects no reply
greets your big news with "nice" and your bad news with a chair
has never once said that you should make more of yourself
joins whatever you're doing, at about half speed
reads on the other end of the line while you work
believes that most things are better after a nap, you included
`,
  challenger: `
calls your excuses by their first names
bets a dinner that you can't, and cooks it when you can
asks what you did with the morning, and waits
beats you at it, shows you how, and wants a rematch by Friday
never tells you that it's good when you both know it isn't
remembers exactly what you said that you would do by June
raises the bar by a finger's width whenever you look away
says "again" and stays until it works
takes you seriously, which is the exhausting part
keeps a record of your personal bests and is ruder about them than proud, in public
argues the other side until you really have a point
gives you ten minutes of sympathy by the clock, and then your shoes
has entered you for something
won't carry it for you, but walks right next to you
laughs at "I'm just not that kind of person"
sets you one small dare a day and does a worse one alongside
believes that you're lying when you say "tired", and is right about half of the time
`,
} as const;
export type Dynamic = keyof typeof DYNAMICS;

export const linesOf = (dynamic: Dynamic): string[] => lines(DYNAMICS[dynamic]);
