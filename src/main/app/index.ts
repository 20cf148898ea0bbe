import { isKezlinkHostLaunch } from '../kezlink/host/flags';

// A second process of the program shows a companion's room on the desktop.
await (isKezlinkHostLaunch(process.argv) ? import('../kezlink/host/start') : import('./launch'));
