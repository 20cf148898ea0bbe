import { createRoot } from 'react-dom/client';
import './avatars/samples';
import '../../src/renderer/src/components/theme.css';
import { introEndFor, plainTone } from '#shared/rooms/drawing/overlay';
import { defaultRoomState } from '#shared/rooms/state';
import { IntroFilm } from '../../src/renderer/src/room/intro/IntroFilm';
import { instantSource } from '../../src/renderer/src/room/intro/linkSource';
import { readPack } from './readPack';

// The film that introduces a companion's room on the desktop, with everything already loaded.

const state = defaultRoomState();
const root = createRoot(document.getElementById('root') as HTMLElement);
const room = { state, ...(await readPack(state.preset)) };
const tone = plainTone();
root.render(
  <IntroFilm
    companion={{
      characterId: 'juk',
      name: 'Juk',
      portrait: './img/companions/juk.png',
      use: 'kez',
    }}
    room={room}
    tone={tone}
    end={introEndFor(state, tone)}
    source={instantSource()}
    isReduced={matchMedia('(prefers-reduced-motion: reduce)').matches}
    isHeld
    onFinish={(result) => console.log(result)}
    onReport={(report) => console.log(report)}
  />,
);
