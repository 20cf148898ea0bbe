// Kez, as on a Mac, where it keeps running after its window closes.
Object.defineProperty(process, 'platform', { value: 'darwin' });
await import('../../src/main/app/index');

export {};
