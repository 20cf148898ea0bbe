const { readdir, rm } = require('node:fs/promises');
const { basename, join } = require('node:path');

/** Electron's own starter would run whatever it is given, wherever the program's archive is missing. */
module.exports = async ({ appOutDir }) => {
  const files = await readdir(appOutDir, { recursive: true });
  for (const file of files) {
    if (basename(file) === 'default_app.asar') await rm(join(appOutDir, file));
  }
};
