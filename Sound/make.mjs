// Makes the sounds of the game; README.md tells how.
import { readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { doAll } from '../Tools/crew.mjs';
import { saveFile } from '../Tools/save.mjs';
import { writeStamp } from '../Tools/stamp.mjs';
import { readTable } from './lib/sounds.mjs';

const { values: options } = parseArgs({ options: {
  only: { type: 'string', multiple: true },
  wav: { type: 'boolean', default: false },
  out: { type: 'string' },
} });
if (options.wav && !options.out) throw new Error('Wave files are not for the game: name a folder for them with --out.');

/** Whether to make the sound. In the names after --only, * stands for any characters. */
const isChosen = ({ name }) => !options.only || options.only.some(pattern => new RegExp(`^${pattern.replaceAll('*', '.*')}$`).test(name));

function report(name, { file, seconds, level, peak }) {
  const figures = [[seconds.toFixed(2), 's'], [level.toFixed(1), 'LUFS'], [peak.toFixed(1), 'dB'], [Math.round(file.length / 1024), 'KB']];
  console.log(name.padEnd(34) + figures.map(([figure, unit]) => `${String(figure).padStart(7)} ${unit}`).join(''));
}

const started = performance.now(), ending = options.wav ? 'wav' : 'ogg';
const folder = options.out ?? join(import.meta.dirname, '../Resources/AudioClips');
const pathOf = ({ name }) => join(folder, `${name}.${ending}`);
const renewsTheGame = !options.only && !options.out;
// Starts with the longest sounds. Otherwise one thread might still work on a long one when all others have finished.
const sounds = readTable().filter(isChosen).sort((a, b) => b.music - a.music || b.seconds - a.seconds);
if (!sounds.length) throw new Error(`No sound is called ${options.only.join(' or ')}.`);

let size = 0;
await doAll(sounds.map(sound => ({ ...sound, ending })), new URL('./lib/maker.mjs', import.meta.url), (sound, result) => {
  saveFile(pathOf(sound), result.file);
  size += result.file.length;
  report(sound.name, result);
});
if (renewsTheGame) {
  // Removes the clips that the table no longer lists. This comes last, so that a run that fails removes none.
  const paths = sounds.map(pathOf);
  for (const path of readdirSync(folder).map(file => join(folder, file))) if (!paths.includes(path)) rmSync(path, { recursive: true });
  writeStamp(import.meta.dirname, paths);
}
console.log(`${sounds.length} sounds, ${(size / 2 ** 20).toFixed(1)} MB, in ${((performance.now() - started) / 1000).toFixed(0)} s`);
