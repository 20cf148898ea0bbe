/*
 * Opens the X display as a machine and serves it.
 */
import { serve } from '../../src/main/computerUse/input/serve';
import { openX11 } from './machine';

serve(openX11());
