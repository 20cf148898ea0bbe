import { app } from 'electron';

// Kez, with an error that a second launch causes. The launch gives its message.
app.on('second-instance', (_event, argv) => {
  const [words] = argv.slice(-1);
  setTimeout(() => {
    throw new Error(words);
  });
  void Promise.reject(new TypeError(words));
});
await import('../../src/main/app/index');
