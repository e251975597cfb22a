// Writes a workshop's stamp, made.md5: the MD5 digests of the workshop's sources and of the files that it made from
// them. Tests/WorkshopTest.cpp compares the digests with the files, and so notices when the sources were changed but
// the results weren't made again.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';

const STAMP = 'made.md5';
const root = join(import.meta.dirname, '..');

/** Call it after a run that made everything, with the workshop's folder and the paths of all files written. */
export function writeStamp(workshop, results) {
  const sources = readdirSync(workshop, { recursive: true })
    .filter(name => name !== STAMP && name !== 'README.md' && !name.startsWith('node_modules'))
    .map(name => join(workshop, name))
    .filter(path => statSync(path).isFile());
  const line = path => `${createHash('md5').update(readFileSync(path)).digest('hex')}  ${relative(root, path)}\n`;
  writeFileSync(join(workshop, STAMP), [...sources.sort(), ...results.toSorted()].map(line).join(''));
}
