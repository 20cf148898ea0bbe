import { app } from 'electron';

// Kez with the site of its announcements on this computer, from which browsers keep pages.
app.commandLine.appendSwitch('disable-features', 'LocalNetworkAccessChecks');
await import('../../src/main/app/index');
