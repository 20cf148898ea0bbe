import type { ComponentType } from 'react';
import { AboutGroup } from './AboutGroup';
import { AccountGroup } from './AccountGroup';
import { DangerGroup } from './DangerGroup';

/** The settings from top to bottom. Each draws a `Group` of rows, or nothing where none applies. */
export const GROUPS: readonly ComponentType[] = [AccountGroup, AboutGroup, DangerGroup];
