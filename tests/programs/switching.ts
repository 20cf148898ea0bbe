import { app } from 'electron';

// Kez, with a way to switch accounts: a second launch names the account.
app.on('second-instance', async (_event, argv) => {
  const { switchScopeForAuth } = await import('../../src/main/app/profileSwitch');
  await switchScopeForAuth(argv.at(-1) ?? null);
});
await import('../../src/main/app/index');
