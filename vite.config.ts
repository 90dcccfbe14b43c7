// One build for all pages, so that the app and its frames share their modules.
import { existsSync, readdirSync } from 'node:fs';
import { defineConfig } from 'vite';
import { shippedLicences } from './tools/licences';
import { releaseFolder } from './tools/release-folder';
import { startFiles } from './tools/start-files';
import { textsWithTheirCode } from './tools/texts-with-their-code';
import { refuseWaitingCode } from './tools/waiting-code';

// This file imports the game's own sources, which name no endings; it is always bundled before it is run.
process.env.VITE_CONFIG_NATIVE_IGNORE_WARNING = 'true';

const framePages = existsSync('3d') ? readdirSync('3d').filter((file) => file.endsWith('.html')) : [];

export default defineConfig({
  plugins: [textsWithTheirCode(), refuseWaitingCode(), shippedLicences(), releaseFolder()],
  appType: 'mpa',
  cacheDir: '.cache/vite',
  optimizeDeps: { entries: ['index.html', '3d/*.html'] },
  build: {
    target: 'es2022',
    // Hashed files get a folder of their own: public/assets holds the pictures and sounds.
    assetsDir: 'code',
    chunkSizeWarningLimit: 900,
    reportCompressedSize: false,
    rolldownOptions: {
      input: ['index.html', 'src/pages/sw.ts', ...framePages.map((file) => `3d/${file}`)],
      // A service worker answers only for its own folder and below, and must keep its address.
      output: {
        entryFileNames: ({ name }) => (name === 'sw' ? 'sw.js' : 'code/[name]-[hash].js'),
        codeSplitting: {
          groups: [{ name: startFiles(), debugName: 'start-files', includeDependenciesRecursively: false }],
        },
      },
    },
  },
});
