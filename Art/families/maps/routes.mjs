// Turns the roads on the army-base map into an XML file for the game. Armies march along these roads.
import { curve } from '../../lib/shapes.mjs';
import { waysOf } from './ground.mjs';

/** A fort with its name covers this much of its clearing, round a point so far above its place. */
const COVERED = [0.8, 0.66], LIFT = 22;

/** The share of the line's length that lies under the fort at its start. */
function underFort(line, [x, y, halfWidth, halfHeight]) {
  const isOutside = ([px, py]) => Math.hypot((px - x) / (halfWidth * COVERED[0]), (py - y + LIFT) / (halfHeight * COVERED[1])) > 1;
  const lengthOf = points => points.slice(1).reduce((sum, [px, py], i) => sum + Math.hypot(px - points[i][0], py - points[i][1]), 0);
  return lengthOf(line.slice(0, line.findLastIndex(point => !isOutside(point)) + 1)) / lengthOf(line);
}

export function routesTemplate(geography) {
  const lines = waysOf(geography).map((way, i) => {
    const [first, second] = geography.roads[i], line = curve(way);
    const from = underFort(line, geography.places[first]), to = 1 - underFort(line.toReversed(), geography.places[second]);
    const points = way.map(([x, y]) => `${Math.round(x)} ${Math.round(-y)}`).join('  ');
    return `  <spline-line name="${first + 1}-${second + 1}" style="route" from="${from.toFixed(2)}" to="${to.toFixed(2)}" points="${points}"/>\n`;
  });
  return `<!-- Written by Art/paint.mjs from the roads that it paints. -->\n<object name="Route">\n${lines.join('')}</object>\n`;
}
