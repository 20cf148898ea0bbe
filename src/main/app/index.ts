import { isKezlinkHostLaunch } from '../kezlink/host/flags';

// A second process of the program shows a companion's room on the desktop, and does nothing else.
await (isKezlinkHostLaunch(process.argv) ? import('../kezlink/host/start') : import('./launch'));
