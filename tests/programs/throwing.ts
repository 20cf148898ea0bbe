import { app } from 'electron';

// Kez with a fault that a second launch brings out, in the words that it was launched with.
app.on('second-instance', (_event, argv) => {
  const [words] = argv.slice(-1);
  setTimeout(() => {
    throw new Error(words);
  });
  void Promise.reject(new TypeError(words));
});
await import('../../src/main/app/index');
