// Kez as on a Mac, where a program outlives its window.
Object.defineProperty(process, 'platform', { value: 'darwin' });
await import('../../src/main/app/index');

export {};
