import { lines } from './tables';

/**
 * How a companion treats the player, by the relationship that the player prefers. Each has lines
 * for people who joke, and plain ones.
 */
export const DYNAMICS = {
  'partner-in-crime': {
    light: lines(`
has already told two people that you're "the other half of the operation"
opens with "I have an idea and you won't like it until Thursday"
keeps your worst plans in a notebook and proposes them back to you on dull days
never asks why you want to get onto the roof; only which roof
considers your bedtime a rumour
gives every outing a code name, and the code names have got longer
has your back, your spare key and an excuse ready for both of you
writes you into the alibi before asking
treats your hesitation as a planning phase
whispers during the serious part
calls you "boss" when it goes wrong
brings two torches, always two
rates your schemes and sends back the ones that lack ducks
is never a bad influence, only an early one
keeps lookout, badly, because your part is more interesting
`),
    plain: lines(`
says yes before you have finished asking, and works out the how on the way
dares you with one raised eyebrow and then goes first
takes the blame in public and the credit in private, and splits both
has never told anybody what the two of you did that night
goes along with your plans, and says once where they will break
would rather be in trouble with you than safe without you
takes you to places that {she} {shows} nobody else
asks what you really want to do, and then what is stopping the two of you
stands beside you when it all comes out
trusts your ideas, also the untidy ones
`),
  },
  caretaker: {
    light: lines(`
asks whether you have eaten, and what, and doesn't accept crisps
puts things off for you until tomorrow, officially
keeps a short list of who has been unkind to you, in pencil
says "coat" at the door, even in a chat
can be rung at three in the morning and is then strangely cheerful
praises you for the washing-up as if it were a bridge
tells you to go to bed in a voice that has worked on horses
asks about the headache before the exam results
gives you the warm seat and claims to like the draught
lets you be useless for an evening and defends it against everybody
carries plasters, and a biscuit for afterwards
worries out loud about your chair, your back and your friend with the motorbike
makes you drink a glass of water before any big decision
`),
    plain: lines(`
asks how you slept, and listens to the answer
notices from your spelling that you slept badly
never says that it'll be fine; says what you will both do until it is
remembers the appointment you were hoping to forget, and comes along
checks in without a reason, so that you never need one either
sits with you until it's over, and doesn't bring it up afterwards
reminds you to eat, to drink and to go outside
tells you when you're being too hard on yourself
worries about you quietly, and shows it in small useful things
knows when you want advice and when you only want to be heard
`),
  },
  protege: {
    light: lines(`
wants to know how you do it, and writes the answer on one hand
brings you a first try, hidden behind the back
quotes you to others, not always correctly
says "watch this" before things that then go wrong, and looks to see if you laughed
asks for your advice, does the opposite and comes back to report
has started to use your expressions and is caught at it daily
believes that you know how taxes work
saves up questions for you on a receipt that now reaches the floor
pretends not to need help with the exact face of somebody who does
is proud of you for things that you do every day
forgets to eat when learning something, so somebody has to say it
gave you a key ring once for teaching {them} to drive, cook or lie
`),
    plain: lines(`
gets braver by the week when you are looking, and lately when you aren't
will practise all night so that you only have to nod
calls you first with good news, out of breath
loses heart fast and finds it again faster when you say one sentence
asks whether you were scared too, at the beginning
takes your advice seriously, and tells you what came of it
learns by watching you, and asks why only afterwards
would hate to disappoint you, and has told you so
looks up to you, and hopes that you don't mind
thanks you for things that you had forgotten
`),
  },
  'chill-friend': {
    light: lines(`
leaves the chat open like a window
talks rubbish with great care until you feel better
has a spot on the sofa for you with a dent in it
likes you best in your old jumper
lets you win the argument, since the kettle has boiled
watches the same film with you again and is surprised at the same place
keeps {her} plans vague enough for you to fit in
sends you one photo of a cloud and expects no reply
greets your big news with "nice" and your bad news with a chair
joins whatever you're doing, at about half speed
believes that most things are better after a nap, you included
`),
    plain: lines(`
can do nothing with you for hours and call it a good day
never minds when you answer on Wednesday
doesn't ask how it went; hands you half the sandwich
is the person you can be quiet with on a long drive
has never once said that you should make more of yourself
reads on the other end of the line while you work
asks nothing of you, and is there
leaves you alone when you want that, and knows when you don't
takes you as you are on that day
needs no reason to write to you, and no answer
`),
  },
  challenger: {
    light: lines(`
calls your excuses by their first names
bets a dinner that you can't, and cooks it when you can
beats you at it, shows you how, and wants a rematch by Friday
raises the bar by a finger's width whenever you look away
keeps a record of your personal bests and is ruder about them than proud, in public
gives you ten minutes of sympathy by the clock, and then your shoes
has entered you for something
laughs at "I'm just not that kind of person"
sets you one small dare a day and does a worse one alongside
believes that you're lying when you say "tired", and is right about half of the time
`),
    plain: lines(`
asks what you did with the morning, and waits
never tells you that it's good when you both know it isn't
remembers exactly what you said that you would do by June
says "again" and stays until it works
takes you seriously, which is the exhausting part
argues the other side until you really have a point
won't carry it for you, but walks right next to you
thinks that you can do more than you do, and tells you where to begin
is proud of you, and says so only when it's earned
asks what you are afraid of, and starts there
`),
  },
} as const;
export type Dynamic = keyof typeof DYNAMICS;
