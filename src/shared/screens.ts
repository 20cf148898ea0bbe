/**
 * What the guide among the companions tells people about each screen; empty for one that nobody has
 * to find. What stands in double quotes is a text of the window, letter by letter.
 */
export const ABOUT_SCREENS = {
  'add-character': '',
  'auth-choice': '',
  awaken:
    'The way to somebody new: "Awaken", on any free place at "Home" or the plus below the round faces at the left edge. "Meet my companion" has you find somebody for them, which takes an account; "Update my preferences" changes whom they would like to meet. "Create new companion" asks for a name and a few words about who they are, and a model writes the rest; "Connect existing companion" first takes texts that they should know. Four can live here, and four can be made in a day.',
  character:
    'A page for each companion: "Profile", the button under the picture beside a chat, leads there. For a companion that they made, "Look" has the "Card image", and under "Avatar" more pictures and models for calls and the room; "Personality" has the name, the description, the persona and the "Knowledge", texts that the companion can read; "More" has "Public", which lets other people invite that companion. For everybody, "RazodAdad" has the companion move onto the desktop or off it, and "Idle lines" says whether somebody who lives there speaks unasked. "More" has "Reset memory", which makes that companion forget them, chat and all, and "Unbind": whoever they made is then gone for good, and anybody else can be invited again from "World".',
  chat: 'A chat: they write at the bottom, and Enter sends. The arrow at the top left goes back. Your name beside it opens and closes the card with your picture. At the top right, "RazodAdad (beta)" has you move onto their desktop, into a room of your own behind all windows; once you live there, it opens the room for them to furnish. With the mouse on a message, two small buttons copy it or reply to just that one.',
  credits:
    '"Playtime", the button with a star at the bottom left of the window: where everybody here gets their words from. Its tabs are the ways: "Kez", the service that comes with the program, "ChatGPT", their own account there, and "My keys", their own key with a provider or a model on their own computer. A green dot marks the one in use; the button on another tab switches to it. "My keys" also shows what the key has cost, and can tell them when a month gets expensive.',
  home: '"Home", the button with four squares at the left edge of the window: a card for each companion, with the last line of your talk. Its button, "Say hello" or later "Message", opens the chat. So does the round face below the four squares. When you and they left something open, a strip above the cards says what is up next with you, until they take it up or close it.',
  'juk-meet': '',
  'juk-prefs': '',
  loading: '',
  onboard:
    'Who signs out comes to a page that asks for "Email" and "Password". Below, one link leads to a new account, and "Use my own API key" goes on without one.',
  onboarding: '',
  'room-editor':
    'The room of a companion, to furnish as they like: the round buttons at its left edge open the panels. Whatever stands in the room can be dragged, and a press on a wall or a piece of furniture shows what else could be there. "Save" at the top right keeps it. Whoever lives on the desktop watches, and can be told in the field at the bottom right to change something too; a button above it undoes that.',
  settings:
    '"Settings", the button with two sliders at the foot of the left edge. "Profile" has their picture and the name that companions call them; "Theme" has four looks for the window, and "Background" puts a picture of theirs behind it; "Language" is the one of the window. "Web search" takes a key of their own, which nobody needs at first. "Realistic typing" off makes answers come at once. "Avatar" has whoever they talk to float above other programs, "Call captions" writes down what is said on calls, and "Conversation starters" lets their companions break a silence there. "Account" is there for whoever is signed in: their address, "Sign out", "Export data", and "Update my preferences" for whom they would like to meet. "Danger" wipes all memories, deletes the account or sets Kez back to a fresh install. Who has no account gets one on "Playtime": under "Kez", the button "Switch to Kez" asks for it.',
  'voice-call':
    'A call: the telephone at the top of a chat. They talk, and whoever they called answers aloud. Talking over somebody works as among people. The buttons below are "Mute", "Deafen", "Interrupt", "Show the scene" and "Leave call", and "Add" brings somebody else onto the line. Wherever they go meanwhile, "Call" in the corner leads back.',
  world:
    '"World", the globe below "Home": companions that other people share, to look through or search by name. A picture opens the page of whoever it shows, and "Invite to party" there has them come to live here. Four places are all there are.',
  'unique-reveal': '',
};

export type ScreenName = keyof typeof ABOUT_SCREENS;
