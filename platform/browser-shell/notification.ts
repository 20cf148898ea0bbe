import { EventEmitter } from 'node:events';
import type {
  Notification as ElectronNotification,
  NotificationConstructorOptions,
} from 'electron';
import { askDesktop } from './desktop';
import { raise } from './events';
import { type Like, named } from './lacking';

export class Notification extends EventEmitter implements Like<Notification, ElectronNotification> {
  title: string;
  body: string;

  static isSupported = (): boolean => true;

  constructor({ title = '', body = '' }: NotificationConstructorOptions = {}) {
    super();
    this.title = title;
    this.body = body;
  }

  /** Shows the notification. The tool waits until the user reacts, and prints what was clicked. */
  show(): void {
    const tool = ['notify-send', '--wait', '--action=default=Open', '--', this.title, this.body];
    const details = { title: this.title, body: this.body };
    askDesktop('notification.show', details, tool, (clicked) => {
      if (clicked === 'default') raise(this, 'click');
    }).catch((error: Error) => raise(this, 'failed', {}, error.message));
    raise(this, 'show');
  }

  close(): void {
    raise(this, 'close', { reason: 'applicationHidden' });
  }
}

named('Notification', Notification.prototype);
