import {
  answerFromServices,
  answerOnCall,
  openMicrophone,
  quietCall,
  voiceFromService,
  voiceOnCall,
} from './bench/calls';
import { carriedItem } from './bench/carriedItem';
import { carriedPiece, restingBoard } from './bench/chessBoard';
import { compare, restOf, timeOf } from './bench/compare';
import { bareWindow, coveredRoom, movingElement, visibleRoom } from './bench/desktopRoom';
import { drawnLine } from './bench/drawnLine';
import { emptyLoop, restingFace, stillPicture, talkingFace } from './bench/face';
import { sentenceInStream, sentenceOnPage } from './bench/firstSentence';
import { homeScreen } from './bench/homeScreen';
import { joining, windowBehindGame } from './bench/minecraft';
import { roomPictures } from './bench/roomPictures';
import { start } from './bench/start';
import { chatMemory, chatOpening } from './bench/storedLines';
import { ensureChromium } from './chromium';
import { install } from './driver/install';
import { Program } from './driver/program';
import { makeScratchFolder } from './scratch';

process.on('SIGINT', () => process.exit(130));
makeScratchFolder();
ensureChromium();

const kez = await install(['dev/bench/bareWindow.ts', 'tests/programs/brush.ts']);

await compare({
  name: 'start to the usable window, against a bare window',
  aim: 1.2,
  rounds: 9,
  ours: await start(kez, 'Juk'),
  base: await start(kez, 'Bare', { variant: 'bareWindow', window: 'Bare' }),
});
await compare({
  name: "the user's line to the first sentence on the page, against a bare client",
  aim: 1.2,
  rounds: 9,
  ours: await sentenceOnPage(kez),
  base: await sentenceInStream(),
});
await compare({
  name: 'an answer after 20,000 lines, against one after 200',
  aim: 1.1,
  rounds: 9,
  ours: await sentenceOnPage(kez, 20_000),
  base: await sentenceOnPage(kez, 200),
});
await compare({
  name: 'opening a companion with 200,000 stored lines, against one with 200',
  aim: 1.5,
  rounds: 9,
  ours: await chatOpening(kez, 200_000),
  base: await chatOpening(kez, 200),
});
await compare({
  name: 'memory for a companion with 200,000 stored lines, against one with 200',
  aim: 1.1,
  rounds: 3,
  unit: 'MB',
  ours: await chatMemory(kez, 200_000),
  base: await chatMemory(kez, 200),
});
await compare({
  name: 'the home screen of somebody with 300 companions, against one with 3',
  aim: 2,
  rounds: 9,
  ours: await homeScreen(kez, 300),
  base: await homeScreen(kez, 3),
});
await timeOf({
  name: 'laying the finished pictures of a room on one another, at 2560 x 1440',
  aim: 16,
  rounds: 30,
  ours: await roomPictures(kez),
});
await compare({
  name: 'the interval between frames of a talking face, against an empty WebGL loop',
  aim: 2,
  rounds: 5,
  ours: await talkingFace(kez),
  base: await emptyLoop(kez),
});
await compare({
  name: 'processor time of a face at rest with reduced motion, against a picture that moves as much',
  aim: 1.5,
  rounds: 5,
  ours: await restingFace(kez),
  base: await stillPicture(kez),
});
await compare({
  name: "a companion's first sentence on a call to its first sound, against the voice's first byte",
  aim: 1.2,
  rounds: 9,
  ours: await voiceOnCall(kez),
  base: await voiceFromService(),
});
await compare({
  name: "the user's words on a call to her first sound, against the services' own times",
  aim: 1.2,
  rounds: 9,
  ours: await answerOnCall(kez),
  base: await answerFromServices(),
});
await compare({
  name: 'the processor time of a quiet call, against an open microphone and a quiet noise',
  aim: 1.5,
  rounds: 5,
  ours: await quietCall(kez),
  base: await openMicrophone(kez),
});
await timeOf({
  name: 'a movement of the pointer to the item that it drags through a room',
  aim: 16,
  rounds: 9,
  ours: await carriedItem(kez),
});
await timeOf({
  name: 'a movement of the pointer to the picture of the chess piece that it carries',
  aim: 16,
  rounds: 9,
  ours: await carriedPiece(kez),
});
await timeOf({
  name: 'pictures that a chess board draws in a second while nothing happens',
  aim: 1,
  rounds: 3,
  unit: '',
  ours: await restingBoard(kez),
});
await compare({
  name: 'calling a companion into Minecraft until she is there, against a bare bot',
  aim: 1.3,
  rounds: 5,
  ...(await joining(kez)),
});
await restOf({
  name: 'the home screen with three free places',
  aims: { wakeUps: 200, ms: 60 },
  rounds: 2,
  // The creatures on the free places move every 8 seconds.
  seconds: 8,
  ours: await Program.start(kez),
  base: await bareWindow(kez),
});
await restOf({
  name: 'the window behind Minecraft, and the companion who plays there',
  aims: { wakeUps: 60, ms: 40 },
  // Many short rounds, because collecting garbage would spoil a long one.
  rounds: 9,
  seconds: 2,
  ours: await windowBehindGame(kez),
  base: await bareWindow(kez),
});
for (const size of ['small', 'full'] as const) {
  await timeOf({
    name: `a movement of the pen to the line on a page with 150 strokes, in the ${size} window`,
    aim: 16,
    rounds: 9,
    ours: await drawnLine(kez, size),
  });
}
await timeOf({
  name: 'processor time that a covered room takes in a second, beyond an empty window',
  aim: 20,
  rounds: 5,
  ours: await coveredRoom(kez),
});
await compare({
  name: 'processor time of a room where she only breathes, against a page that moves one element',
  aim: 1.5,
  rounds: 5,
  ours: await visibleRoom(kez),
  base: await movingElement(kez),
});
