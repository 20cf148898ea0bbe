// The input helper for a test's X display. `KEZ_INPUT_HELPER` names this file.
import { tsImport } from 'tsx/esm/api';

await tsImport('./main.ts', import.meta.url);
