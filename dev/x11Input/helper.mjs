// The input helper for the X display of a test: `KEZ_INPUT_HELPER` names this file.
import { tsImport } from 'tsx/esm/api';

await tsImport('./main.ts', import.meta.url);
