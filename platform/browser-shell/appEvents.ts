import { EventEmitter } from 'node:events';

/** The events of `app`, which windows and pages also raise. */
export const appEvents = new EventEmitter();
