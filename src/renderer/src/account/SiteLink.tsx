import type { ReactNode } from 'react';
import type { Site } from '#shared/ipc/program';
import { TextButton } from '../components/TextButton';
import { openSite } from './site';

/** A link to a page of the program's web site. */
export const SiteLink = ({ to, children }: { to: keyof Site; children: ReactNode }) => (
  <TextButton onClick={() => openSite(to)}>{children}</TextButton>
);
