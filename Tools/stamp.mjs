// Writes Art/made.md5 or Sound/made.md5: the MD5 digests of the folder's sources and of the files made from them.
// Tests/WorkshopTest.cpp fails when a source was changed but the files weren't made again.
import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';

const STAMP = 'made.md5';
const root = join(import.meta.dirname, '..');

/** Call this after a full run. `workshop` is the folder Art or Sound; `results` are the paths of all files made. */
export function writeStamp(workshop, results) {
  const sources = readdirSync(workshop, { recursive: true })
    .filter(name => name !== STAMP && name !== 'README.md' && !name.startsWith('node_modules'))
    .map(name => join(workshop, name))
    .filter(path => statSync(path).isFile());
  const line = path => `${createHash('md5').update(readFileSync(path)).digest('hex')}  ${relative(root, path)}\n`;
  writeFileSync(join(workshop, STAMP), [...sources.sort(), ...results.toSorted()].map(line).join(''));
}
