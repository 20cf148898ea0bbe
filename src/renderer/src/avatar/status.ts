export type AvatarStatus = 'loading' | 'ready' | 'error';
