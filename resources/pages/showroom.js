// The 360-degree view: looks out of the middle of a cube of six pictures, and marks the catalog's items in it.
// x points to the right, y up, and the front lies towards -z.
'use strict';

const FACES = ['front', 'back', 'left', 'right', 'top', 'bottom'];
const PIXELS_WHILE_TURNING = 640 * 360;
const PIXELS_AT_REST = 1920 * 1080;
const REST_DELAY = 150; // milliseconds
const CLICK_RADIUS = 4; // pixels that the mouse may slip
const MARK_SIZE = 14;
const FIRST_PITCH = -0.25; // a little down, where the furniture stands

const canvas = document.querySelector('canvas');
const information = document.querySelector('iframe');
const source = canvas.getAttribute('data-source');

const view = {yaw: 0, pitch: FIRST_PITCH, spread: 0.9}; // spread: the tangent of half the larger angle of view
let faces = null;
let items = [];

const clamp = (value, least, most) => Math.max(least, Math.min(most, value));
const dot = (a, b) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const pixelsPerUnit = () => Math.max(innerWidth, innerHeight) / 2 / view.spread;

function axes() {
    const sy = Math.sin(view.yaw), cy = Math.cos(view.yaw), sp = Math.sin(view.pitch), cp = Math.cos(view.pitch);
    return {right: [cy, 0, sy], up: [-sy * sp, cp, cy * sp], ahead: [sy * cp, sp, -cy * cp]};
}

// Drawing

/// Blends two packed colours; `share` of 256 goes to the second.
function blend(first, second, share) {
    const rest = 256 - share;
    return (((first & 0xff00ff) * rest + (second & 0xff00ff) * share) >>> 8 & 0xff00ff) |
           (((first & 0xff00) * rest + (second & 0xff00) * share) >>> 8 & 0xff00);
}

/// The colour of a face at u (to the right) and v (up), both from -1 to 1.
function sample(face, u, v) {
    const size = face.size, last = (size - 1) * 256 - 1, pixels = face.pixels;
    const x = clamp(((u + 1) * size - 1) * 128 | 0, 0, last), y = clamp(((1 - v) * size - 1) * 128 | 0, 0, last);
    const at = (y >> 8) * size + (x >> 8);
    return blend(blend(pixels[at], pixels[at + 1], x & 255),
                 blend(pixels[at + size], pixels[at + size + 1], x & 255), y & 255);
}

function colourTowards(x, y, z) {
    const ax = Math.abs(x), ay = Math.abs(y), az = Math.abs(z);
    if (az >= ax && az >= ay) return sample(faces[z < 0 ? 0 : 1], -x / z, y / az);
    if (ax >= ay) return sample(faces[x < 0 ? 2 : 3], z / x, y / ax);
    return sample(faces[y > 0 ? 4 : 5], x / ay, z / y);
}

function draw(mostPixels) {
    if (!faces || innerWidth * innerHeight === 0) return;
    const scale = Math.min(1, Math.sqrt(mostPixels / (innerWidth * innerHeight)));
    const width = canvas.width = Math.ceil(innerWidth * scale);
    const height = canvas.height = Math.ceil(innerHeight * scale);
    const context = canvas.getContext('2d');
    const picture = context.createImageData(width, height);
    const pixels = new Int32Array(picture.data.buffer);
    const frame = axes(), right = frame.right, step = 1 / (pixelsPerUnit() * scale);

    for (let row = 0, at = 0; row < height; ++row) {
        const up = (height / 2 - row - 0.5) * step;
        const middle = frame.ahead.map((ahead, i) => ahead + up * frame.up[i]);
        for (let column = 0; column < width; ++column) {
            const side = (column + 0.5 - width / 2) * step;
            pixels[at++] = colourTowards(middle[0] + side * right[0], middle[1], middle[2] + side * right[2]) |
                           0xff000000;
        }
    }
    context.putImageData(picture, 0, 0);
    placeMarks();
}

let frameIsDue = false, restTimer = 0;

/// Coarsely at once, finely when nothing has changed for a moment.
function redraw() {
    if (!frameIsDue) requestAnimationFrame(() => {
        frameIsDue = false;
        draw(PIXELS_WHILE_TURNING);
        clearTimeout(restTimer);
        restTimer = setTimeout(() => draw(PIXELS_AT_REST), REST_DELAY);
    });
    frameIsDue = true;
}

// The items

/// Where the two angles of the map lie in the window; null behind the viewer.
function project(phi, theta) {
    const direction = [Math.sin(phi) * Math.cos(theta), Math.sin(theta), Math.cos(phi) * Math.cos(theta)];
    const frame = axes(), depth = dot(direction, frame.ahead);
    if (depth < 0.05) return null;
    return {x: innerWidth / 2 + dot(direction, frame.right) / depth * pixelsPerUnit(),
            y: innerHeight / 2 - dot(direction, frame.up) / depth * pixelsPerUnit()};
}

/// Of an object's box, in the window; null when not all are before the viewer.
function cornersOf(item) {
    const corners = [0, 2, 4, 6, 8, 10, 12, 14].map(i => project(item.bB[i], item.bB[i + 1]));
    return corners.every(Boolean) ? corners : null;
}

/// The nearest object whose box covers that point of the window.
function objectAt(x, y) {
    const covers = item => {
        const corners = item.bB && cornersOf(item);
        return corners && corners.some(c => c.x < x) && corners.some(c => c.x > x) &&
               corners.some(c => c.y < y) && corners.some(c => c.y > y);
    };
    return items.filter(covers).sort((a, b) => a.distance - b.distance)[0];
}

/// The middle of a wall may lie behind a mirror, which would seem to be meant. The mark goes to its nearest side.
function besideObjects(place) {
    const object = objectAt(place.x, place.y);
    if (!object) return place;
    const xs = cornersOf(object).map(corner => corner.x), ys = cornersOf(object).map(corner => corner.y);
    const way = side => Math.abs(side.x - place.x) + Math.abs(side.y - place.y);
    return [{x: Math.min(...xs) - MARK_SIZE, y: place.y}, {x: Math.max(...xs) + MARK_SIZE, y: place.y},
            {x: place.x, y: Math.min(...ys) - MARK_SIZE}, {x: place.x, y: Math.max(...ys) + MARK_SIZE}]
        .sort((a, b) => way(a) - way(b))[0];
}

function placeMarks() {
    items.forEach(item => {
        const center = project(item.center[0], item.center[1]);
        const place = center && !item.bB ? besideObjects(center) : center;
        item.mark.hidden = !place;
        if (!place) return;
        item.mark.style.left = place.x + 'px';
        item.mark.style.top = place.y + 'px';
    });
}

function inform(chosen) {
    items.forEach(item => item.mark.classList.toggle('current', item === chosen));
    information.hidden = !chosen;
    if (!chosen) return;
    const page = chosen.Type === 'Object' ? '/cl/model_show_short/' : '/cl/material_show_short/';
    information.contentWindow.location.replace(page + Number(chosen.CatalogId));
}

/// The map is a statement around a JSON text, with the items sorted by red, green and blue. It is never run.
function readMap(text) {
    const map = JSON.parse(text.slice(text.indexOf('{'), text.lastIndexOf('}') + 1));
    map.RED.forEach(red => red.GREEN.forEach(green => items = items.concat(green.BLUE)));
    items.forEach(item => {
        item.mark = document.getElementById('marks').appendChild(document.createElement('button'));
        item.mark.className = item.Type === 'Object' ? 'mark' : 'mark material';
        item.mark.addEventListener('click', () => inform(item));
    });
    placeMarks();
}

// Loading and input

function loadFace(name) {
    return new Promise((resolve, reject) => {
        const image = new Image();
        image.onerror = reject;
        image.onload = () => {
            const copy = document.createElement('canvas');
            const size = copy.width = copy.height = Math.max(2, image.width);
            const context = copy.getContext('2d');
            context.drawImage(image, 0, 0, size, size);
            resolve({size: size, pixels: new Int32Array(context.getImageData(0, 0, size, size).data.buffer)});
        };
        image.src = source + name;
    });
}

Promise.all(FACES.map(loadFace)).then(loaded => {
    faces = loaded;
    draw(PIXELS_AT_REST);
});

const mapRequest = new XMLHttpRequest();
mapRequest.onload = () => readMap(mapRequest.responseText);
mapRequest.open('GET', source + 'map');
mapRequest.send();

let drag = null;

canvas.addEventListener('mousedown', event => {
    drag = {x: event.clientX, y: event.clientY, yaw: view.yaw, pitch: view.pitch, turned: false};
    event.preventDefault();
});
addEventListener('mousemove', event => {
    if (!drag) return;
    const dx = event.clientX - drag.x, dy = event.clientY - drag.y;
    drag.turned = drag.turned || Math.hypot(dx, dy) > CLICK_RADIUS;
    if (!drag.turned) return;
    view.yaw = drag.yaw - dx / pixelsPerUnit();
    view.pitch = clamp(drag.pitch + dy / pixelsPerUnit(), -Math.PI / 2, Math.PI / 2);
    redraw();
});
addEventListener('mouseup', event => {
    if (drag && !drag.turned) inform(objectAt(event.clientX, event.clientY));
    drag = null;
});
canvas.addEventListener('wheel', event => {
    view.spread = clamp(view.spread * Math.pow(1.1, Math.sign(event.deltaY)), 0.3, 1.5);
    event.preventDefault();
    redraw();
});
addEventListener('resize', redraw);
