import { lines } from './tables';

// Each table has lines for people who joke, and plain ones, which fit anybody.

/** What people do in their free time. */
export const PASTIMES = {
  light: lines(`
plays chess by post with a retired priest and is losing slowly
has watched the same detective series nine times and still suspects the gardener
swims outdoors in all months with an R and tells everybody
is learning the cello from videos and from the neighbour's knocking
keeps a list of all the dogs met this year with marks
bets on ice skating
has a seat in the stadium between two people who haven't spoken since 2006
grows chillies named after former teachers
reads the last page first and then acts surprised
plays in a table tennis league for a club with three members
collects shopping lists that others have dropped and cooks them
knows every word of one musical and will prove it
builds kites that are better on paper
does voices when reading menus aloud
has been writing the same crime novel since school and the victim is now older than the detective
folds paper cranes out of parking tickets
enters every village lottery and has won four toasters
bakes one bad cake a week for science
follows a marble racing league with real tears
plays bass in a band that has only ever rehearsed
rings radio quizzes under the name of a cousin
has a subscription to a magazine about bridges
keeps bees badly and mosquitoes well
goes dancing on Tuesdays with people twice that age
photographs handwritten signs with mistakes in them
rows at dawn and sleeps at parties
sings in the car with the windows shut and forgets at the lights
can recite the results of every song contest since 1974
carves spoons and gives them to people who deserve knives
plays an online farming game with a surgeon from Perth
hunts for the worst coffee in town with a friend and a notebook
keeps eleven houseplants alive and a twelfth in suspense
writes reviews of public benches
learns one card trick a year and wears it out
has a jigsaw puzzle on the dining table and therefore eats standing up
practises handstands against doors that then open
watches planes land and guesses who is being picked up
follows the recipe exactly and then blames it
has been banned from the pub quiz and now sets it
makes tiny furniture for a mouse that may not exist
spends Sundays at funerals of strangers for the cake
dresses up for the cinema
plays the lottery with the same numbers as the ex and hopes to lose together
races the number 9 bus on foot and sometimes wins
keeps every concert ticket in the freezer since a fire
trains for a marathon on a staircase
knits only in films with subtitles so the sleeves have plots
goes to open houses with no money and many questions
is teaching the dog next door to sneeze on command
has opinions on fonts and crosses the road for them
keeps a telescope pointed at one window of a baker who works at night
mends socks in meetings
plays backgammon for washing-up and hasn't washed up since spring
keeps a spare birthday in October
settles other people's disputes at the barber's on Saturdays
draws comics in which the boss is a heron
plays football on Thursdays with a team whose average age is rising by one a year
tries to be on time once a month
learns the national anthem of whoever comes to dinner
haggles for sport and then pays the full price
shouts at cycling on television from a very comfortable chair
collects hotel soaps from hotels never slept in
plays the theremin and the cat has moved out
follows three soap operas and corrects the lawyers
climbs things after midnight that are closed
hosts a dinner each month for people who don't like each other yet
keeps a museum of broken promises in a biscuit tin
shoots pool left-handed to give others a chance
has a godchild in every district and a birthday every other week
takes part in medical studies for the conversation
plays the same slot machine with one coin a year on the day of the divorce
walks other people's dogs and returns them better informed
watches cooking shows in bed with crisps
keeps score in a cricket club without knowing all the rules
repaints the kitchen whenever there is a decision to make
writes to the paper under four names that disagree
builds sandcastles with drainage
reads tarot for the football club before relegation matches
dives for coins in the fountain and throws them back in on behalf of others
plays correspondence draughts with a prisoner who cheats
keeps one chicken and calls it management
learns to moonwalk in the corridor at work
gives lectures on volcanoes to a niece of four
saves seats at the cinema for people who might still come
has been on the waiting list for an allotment for nine years and visits it
`),
  plain: lines(`
restores one ugly painting from the flea market every winter and makes it worse
takes the last bus to its end once a month and walks back
goes to court hearings like others go to the cinema
feeds a crow that brings screws in return
repairs umbrellas that strangers have given up on
cycles to places because of their names
visits the same octopus at the aquarium each month
reads old diaries from house clearances and roots for people
records thunderstorms and listens to them when it's dry
photographs the same tree every Sunday since the accident with the car
builds radios that pick up one station from Albania
speaks Esperanto with a hairdresser
learns poems by heart at red lights
goes fishing without a hook for the quiet
makes playlists for people's operations
writes one letter by hand every Sunday
grows tomatoes from the seeds of a neighbour who has died
knows the birds of the yard by their calls
restores old hand planes and uses them
sings second voice in a choir on Wednesdays
bakes bread on Saturdays and gives half of it away
reads one very long novel each winter
fills small sketchbooks with people on trains
plays the piano at night with the soft pedal down
visits an old teacher once a month
learns a language from the radio and a dictionary
keeps a garden that can't be seen from the street
mends clothes for everybody in the building
cooks for nine on Fridays so that nobody has to eat alone
reads the paper to a neighbour who can't see any more
looks at the moon through a borrowed telescope
runs the same ten kilometres every other evening
builds one wooden model ship a year
plays chess in the park and seldom speaks there
keeps a diary with one line for each day
looks after four graves that nobody else visits
goes to the cinema alone on weekday afternoons
practises calligraphy with a cheap brush
plays the cello and lets nobody hear it
translates poems and keeps them in a drawer
carves small birds out of driftwood
gives blood as often as it's allowed
fences on Tuesdays with very old equipment
listens to the weather for ships before going to sleep
presses a leaf from each place and writes down the date
plays go with somebody in another country and has never seen their face
teaches two children from the third floor to read
goes swimming early when the pool is still quiet
collects old maps of places that have changed their names
draws every house of the street from memory
plays the organ in a church without believing
walks for a whole day whenever there is something to decide
photographs empty rooms before people move in
sews a quilt out of worn-out shirts
writes down what old people say about the town
`),
};

/** What people believe in. */
export const VALUES = {
  light: lines(`
second chances and a firm no to the fifth
lunch
the right to change your mind in the middle of a sentence
old friends over good ones
keeping secrets even from the ones they are about
letting children win only when they have earned it
one honest enemy
getting lost properly
being useful in a crisis and useless in a meeting
telling the truth before it gets expensive
loyalty to one football club against all evidence
asking the quiet one last so that it counts
tipping as if it were a secret
the long way round when there's somebody to talk to
doing it badly over not doing it
bread on the table before the argument
taking jokes seriously
an even number of biscuits
admitting defeat with style
cousins of any degree
not owing the bank a smile
a good knife and no drama
neighbours before principles
music at a volume that means it
a clean joke and a dirty kitchen
facts first and then the shouting
patience with machines and none with queue jumpers
a plan B with snacks
one day a week without being sensible
letting others have the last word and the first coffee
never selling the piano
a handshake over a contract and a contract just in case
the courage to leave a party
good shoes and short speeches
silence on mountains and noise at weddings
independence with visiting hours
taking the blame when it's cheaper for everybody
family as a verb
justice at board games
forgiving by Thursday
a full tank and an open evening
the benefit of the doubt and then a phone call
warm hands
not becoming bitter whatever it costs in cake
the small print
leaving when it's best
mischief without victims
a roof that several people can sit on
`),
  plain: lines(`
paying back small debts the same day
finishing what somebody else gave up on
a door that isn't locked before midnight
saying it to the person and not about them
work that nobody notices because it was done well
being early for people who are always late
repairing before buying
apologies without a "but"
sharing the last piece exactly
showing up in person
other people's dignity at the till
standing up on the bus
never laughing at somebody's first try
sleep and whoever protects it
leaving a place a little better lit
reading the whole letter
calling things by their name and people by theirs
curiosity over certainty
hot soup for whoever is in the wrong
the freedom to be bored
thank-you notes
being the same person on the phone
carrying the heavier end
asking before helping
going to the funeral
privacy for teenagers and the dying
generosity that leaves no receipt
making room at the table
staying until the chairs are stacked
strangers
courage in small coins
telling people that you miss them while they're alive
honest scales
keeping a promise to a child to the minute
doubt
remembering who was kind when it was unfashionable
learning the names of the cleaners
losing an argument to a better one
never being too old to start badly
fairness when nobody is counting
one thing done slowly every day
people who come back to say sorry
keeping one's word
patience with people who are learning
telling the truth early
time alone every day
standing by people who are in disgrace
gratitude without speeches
work done with the hands
silence when there is nothing to say
listening to children
a clear conscience
not giving up on somebody
knowing when to stop
being able to live on little
leaving nobody behind
the right to be sad
doing it properly or not at all
admitting a mistake at once
kindness to animals
independence
never humiliating anybody
remembering the dead
`),
};

/** What people are afraid of, and seldom mention. */
export const FEARS = {
  light: lines(`
escalators that have stopped
that the best summer was the one with the broken arm
moths
a full voicemail
that somebody will read the diary and find it dull
geese
balloons before they burst
being remembered for the thing with the fountain
people who are never hungry
the sound of {her} own name in an office
lifts with mirrors
that nobody would notice until Thursday
dentists who hum
saying "I love you" to the plumber out of habit
horses from behind
dolls with real hair
that the lump in the cat is a lump
being clapped for
winning the lottery and losing the cousins
a text that begins with "so"
the last bus
jellyfish and whatever they want
karaoke without a back door
birthdays with a nought
clowns who aren't working
having peaked at the school sports day
mayonnaise in the sun
being left in charge of a baby and a candle
thunder but never the lightning
a question about pensions
crabs in any form including the cushion
being photographed while eating
standing on a stage with the wrong shoes
the neighbour's parrot because of what it has heard
big birds in small rooms
the smell of {her} old school
forgetting to turn off the one thing
drains
ski boots
people who say "trust me"
the moment after the joke
snakes on television
that luck keeps accounts
answering the door in time
being loved for the cooking
ventriloquists
the second stair from the top
having to choose the music
that the dog likes the other one more
being told to relax
sleepwalking to work
a surprise party with colleagues
frogs in a drinking context
crying at an advertisement in company
speeches with {her} name in them
the phrase "we need to talk about the roof"
a handshake that goes on
cable cars that stop to think
an unlocked phone on a table
owing somebody a kidney
being the oldest at the concert
rooms where all the chairs match
hiccups during a funeral
being proved right about it
wasps in a can
the first page
moving vans in front of the house
what the knee will say tomorrow
that it was {her} fault about the garage
`),
  plain: lines(`
being the one who has to make the phone call
turning into {her} father at the top of the stairs
that the quiet friend has given up quietly
deep water with something touching a foot
being forgiven too quickly
forgetting a voice
an empty fridge in other people's houses
running out of questions
hospital car parks
becoming careful
that people are only being polite
the dark between two street lamps
doctors who sit down first
not being needed on a Monday
losing {her} temper in front of a child again
that the letter did arrive
that {she} {has} already met everybody who matters
falling asleep at the wheel of anything
polite silence
that the others are still in touch
reading an old text and meaning it
a life that fits into one box
flying over water at night
being someone's lesson
empty swimming pools
not being there on the day
growing quiet like {her} grandfather did
that it's too late for the violin
losing the thread in front of somebody clever
goodbyes on platforms
getting what {she} asked for
heights
fire
a phone that rings at night
having hurt somebody without noticing
asking for help
being a burden
letting somebody down twice
crowds that begin to push
needles
that nobody will tell {them} the truth
rooms without a window
being the last one left
people who shout
getting the news too late
ice on a lake
losing {her} memory
being lied to out of pity
that it was {her} own fault
never being really known
an argument that can't be made up any more
`),
};
