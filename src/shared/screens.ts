/**
 * What the guide tells users about each screen. Empty for screens that nobody has to look for.
 * Words in double quotes must match the window's texts exactly.
 */
export const ABOUT_SCREENS = {
  home: '"Home", the four squares at the left edge: a card for each companion, whose button opens the chat. So does the round face below. What you and they left open stands above the cards until they take it up or close it.',
  world:
    '"World", the globe below "Home": companions that other people share. A picture opens the page of whoever it shows, and "Invite to party" there has them come to live here.',
  awaken:
    'Somebody new: "Awaken", on any free place at "Home", or the plus below the round faces. "Meet my companion" has you find somebody for them, which takes an account; "Update my preferences" changes whom they would like to meet. "Create new companion" asks for a name and a few words, and a model writes the rest; "Connect existing companion" first takes texts that this companion should know. Four can live here, and four can be made in a day.',
  chat: "A chat: they write at the bottom, and Enter sends. What they haven't sent is still there after a restart. Your name at the top opens and closes the card with your picture. With the mouse on a message, two small buttons copy it or reply to just that one.",
  'voice-call':
    'A call: the telephone at the top right of a chat. Talking over somebody works as among people. Who would rather write does so in the field above the buttons. The buttons below are, from the left, "Mute", "Deafen", "Interrupt", "Show the scene" or "Show the call view", "Share screen" and "Leave call"; "Add" brings somebody else onto the line. Wherever they go meanwhile, "Voice call" in the corner leads back. After ten idle minutes, Kez asks whether they are still there, and ends the call if they aren\'t.',
  character:
    'A page for each companion: "Profile", under the picture beside a chat. Whoever they made themselves, they can change all over: "Look" has the "Card image" and other pictures and models, "Voice" the voice, "Personality" the name, the description and the persona, "Games" what they wear in Minecraft and are called there. Whoever you found for them keeps voice, name and persona ("Locked"); only the picture can be drawn anew, three times. You, and whoever comes from "World", stay as you are. "Knowledge", under "Personality" or "Your settings", takes texts that the companion knows from then on. "More" has "Public", which lets others invite a companion of theirs, and see its persona and their name, "Reset memory", which makes that companion forget them, chat and all, and "Unbind": a companion of theirs is then gone for good, anybody else can be invited again from "World".',
  credits:
    '"Playtime", the star at the bottom left: who gives everybody here their words and voices. "Kez" is the service that comes with the program, "ChatGPT" their own plan there, "My keys" their own key with a provider, or a model on their own computer. The green dot marks the one in use; the button on another tab switches to it.',
  settings:
    '"Settings", the two sliders at the bottom left. "Profile" has their picture and the name that companions call them; "Language" is the one of the window, "Theme" its colours, "Background" a picture behind it. "Web search" takes a key of their own, which nobody needs at first. "Realistic typing" off makes answers come at once. "Avatar" has whoever they talk to float above other programs, "Call captions" writes down what is said on calls, "Conversation starters" lets companions break a silence there, and "Usage analytics" can be turned off. "About" has the "Privacy Policy", and "Check now" looks for a new version of Kez; "Update Kez", at the bottom left, is there once one has been fetched. "Account", for whoever is signed in, has "Sign out", "Export data" and "Update my preferences". Each account has companions of its own: "Bring over" there adds those from before the sign-in. Whoever isn\'t gets an account on "Playtime", under "Kez", with "Switch to Kez". "Danger" wipes all memories, deletes the account or sets Kez back to a fresh install.',
  // Described in `ABOUT_ROOMS`.
  'room-editor': '',
  'add-character': '',
  // Described with the games.
  draw: '',
  'auth-choice': '',
  'juk-meet': '',
  'juk-prefs': '',
  loading: '',
  onboard: '',
  onboarding: '',
  'skin-setup': '',
  'unique-reveal': '',
};

export type ScreenName = keyof typeof ABOUT_SCREENS;

/** The description of screen sharing, which isn't always possible. */
export const ABOUT_SHARING =
  'Showing somebody their screen, as for a game or a film: "Backseat", the screen with an arrow at the top right of a chat, which calls that companion, or "Share screen", among the buttons of a call. There they choose a window or the whole screen. That companion then sees it, hears it and talks about it, until "Stop sharing" or the end of the call. While the screen is locked, nobody looks.';

/** The description of rooms on the desktop, which not every computer supports. */
export const ABOUT_ROOMS =
  'Rooms on the desktop: each companion can live there, one at a time, in a room of their own behind all windows. "RazodAdad (beta)", the little screen beside the telephone of a chat, has that companion move in. Once somebody lives there, it opens the room to furnish: the round buttons at its left edge open the panels, things can be dragged, a press on a wall or a piece of furniture shows what else could be there, and "Save" keeps it. Whoever lives there watches, and can be told at the bottom right to change something too. On the page of a companion, "RazodAdad" has them move out again, and "Idle lines" says whether they speak there unasked.';
