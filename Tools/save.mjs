// Saves the files that Art/ and Sound/ make.
import { mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** Replaces the old file only when the new one is complete, even if the disk is full or the run is stopped. */
export function saveFile(path, contents) {
  const draft = `${path}.draft`;
  mkdirSync(dirname(path), { recursive: true });
  try {
    writeFileSync(draft, contents);
    renameSync(draft, path);
  } finally {
    rmSync(draft, { force: true });
  }
}
