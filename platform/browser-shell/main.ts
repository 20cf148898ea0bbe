/** The names that the main process imports from `electron`. */
export { app } from './app';
export { desktopCapturer } from './desktopCapturer';
export { dialog } from './dialog';
export { ipcMain } from './ipcMain';
export { nativeImage } from './nativeImage';
export { nativeTheme } from './nativeTheme';
export { net } from './net';
export { Notification } from './notification';
export { safeStorage } from './safeStorage';
export { protocol } from './schemes';
export { screen } from './screen';
export { session } from './session';
export { shell } from './shell';
export { systemPreferences } from './systemPreferences';
export { utilityProcess } from './utilityProcess';
export { BrowserWindow } from './window';
