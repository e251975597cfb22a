// A workshop's stamp: the digests of its own files and of what it made from them, as md5sum would print them.
// Tests/WorkshopTest.cpp compares it with the checkout, and so tells when one changed without the other.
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
