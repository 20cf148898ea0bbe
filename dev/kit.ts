import { serveKit } from './kitServer';

// Shows every control of the page's kit in every state, and a room at `/room.html`.

const server = await serveKit();
server.printUrls();
