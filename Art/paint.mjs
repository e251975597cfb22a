// Paints the pictures of the game; README.md tells the options.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { doAll } from '../Tools/crew.mjs';
import { saveFile } from '../Tools/save.mjs';
import { writeStamp } from '../Tools/stamp.mjs';
import { routesTemplate } from './families/maps/routes.mjs';
import { describe, drawPage, pack, pageFile } from './lib/atlas.mjs';
import { listOfNames } from './lib/names.mjs';
import { encode } from './lib/picture.mjs';
import { contactSheet } from './lib/sheet.mjs';
import { readTables } from './lib/tables.mjs';
import armyBases from './tables/maps/armyBase.mjs';

const RESOURCES = join(import.meta.dirname, '..', 'Resources');
const saved = [];

const { values: options } = parseArgs({ options: {
  only: { type: 'string', multiple: true },
  sheet: { type: 'string' },
  zoom: { type: 'string', default: '1' },
  size: { type: 'string' },
  names: { type: 'string' },
  missing: { type: 'string' },
} });

const tables = await readTables();

if (options.names) writeFileSync(options.names, listOfNames(tables));
else if (options.missing) listMissing(options.missing);
else if (options.sheet) await makeSheet();
else await paintTables();

function listMissing(file) {
  const painted = new Set(tables.flatMap(({ name, pictures }) => Object.keys(pictures).flatMap(picture => [picture, `${name}/${picture}`])));
  const asked = new Set(readFileSync(file, 'utf8').split('\n').map(line => line.trim()).filter(Boolean));
  for (const name of asked) if (!painted.has(name)) console.log(name);
}

/** Whether --only allows one of these names; * stands for any characters. Without --only, every name is allowed. */
function isChosen(...names) {
  if (!options.only) return true;
  return options.only.some(pattern => {
    const wanted = new RegExp(`^${pattern.replaceAll('*', '.*')}$`);
    return names.some(name => wanted.test(name));
  });
}

function jobsOf({ kind, name: table, pictures }) {
  return Object.keys(pictures).map(name => ({ kind, table, name }));
}

async function makeSheet() {
  const jobs = tables.flatMap(jobsOf).filter(job => isChosen(job.table, job.name));
  const results = await timed(jobs);
  const look = { zoom: Number(options.zoom), size: options.size?.split('x').map(Number) };
  writeFileSync(options.sheet, await contactSheet(results, look));
}

async function paintTables() {
  const chosen = tables.filter(table => isChosen(table.name, ...Object.keys(table.pictures)));
  const jobs = chosen.flatMap(jobsOf), results = await timed(jobs);
  for (const table of chosen) {
    const ofTable = results.filter((_, i) => jobs[i].kind === table.kind && jobs[i].table === table.name);
    await (table.kind === 'atlas' ? saveAtlas(table.name, ofTable) : saveTextures(table.name, ofTable));
  }
  saveHeroAtlasList();
  save('Prefabs/ArmyBaseScene/Routes.xml', routesTemplate(armyBases[0]));
  if (!options.only) writeStamp(import.meta.dirname, saved);
}

/** Saves the list of the atlases in which the game looks for a champion's portrait. */
function saveHeroAtlasList() {
  save('Atlases/filelist', tables.map(table => table.name).filter(name => name.startsWith('HeroProfileAtlas')).sort().join(','));
}

async function timed(jobs) {
  if (!jobs.length) throw new Error(`Nothing is called ${options.only.join(' or ')}.`);
  const started = performance.now(), results = await doAll(jobs, new URL('./lib/painter.mjs', import.meta.url));
  console.log(`${jobs.length} pictures in ${((performance.now() - started) / 1000).toFixed(1)} s`);
  return results;
}

async function saveAtlas(name, sprites) {
  // Encoding takes a while. If the run is stopped meanwhile, the new places must not be saved without their images.
  const pages = pack(sprites), images = await Promise.all(pages.map(page => encode(drawPage(page))));
  save(`Atlases/${name}.json`, describe(name, pages));
  images.forEach((image, number) => save(`Atlases/${pageFile(name, number)}`, image));
  tellMemory(name, pages);
}

function saveTextures(folder, textures) {
  for (const { name, file, pixelSize } of textures) {
    save(`Textures/${folder}/${name}.webp`, file);
    const description = `Textures/${folder}/${name}.json`;
    if (pixelSize) save(description, `{ "pixelSize": ${pixelSize} }\n`);
    else rmSync(join(RESOURCES, description), { force: true }); // An old one would give the picture a wrong size.
  }
  tellMemory(`Textures/${folder}`, textures);
}

/** Prints the memory that the game needs for these pictures once they are unpacked. */
function tellMemory(name, images) {
  const sizes = images.map(({ width, height }) => width * height * 4 / 1e6);
  const all = sizes.reduce((sum, size) => sum + size, 0).toFixed(1), largest = Math.max(...sizes).toFixed(1);
  console.log(`${name.padEnd(28)}${all.padStart(7)} MB in ${images.length}, the largest ${largest}`);
}

function save(path, contents) {
  const file = join(RESOURCES, path);
  saved.push(file);
  saveFile(file, contents);
}
