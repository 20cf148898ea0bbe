const { readdir, rm } = require('node:fs/promises');
const { basename, join } = require('node:path');

/**
 * Removes Electron's default app, which would run any code if the program's archive were missing.
 */
module.exports = async ({ appOutDir }) => {
  const files = await readdir(appOutDir, { recursive: true });
  for (const file of files) {
    if (basename(file) === 'default_app.asar') await rm(join(appOutDir, file));
  }
};
