// The 360-degree view: looks out of the middle of a cube of six pictures, and marks the catalog's items in it.
// x points to the right, y up, and the front lies towards -z.
'use strict';

const FACES = ['front', 'back', 'left', 'right', 'top', 'bottom'];
const PIXELS_WHILE_TURNING = 640 * 360;
const PIXELS_AT_REST = 1920 * 1080;
const REST_DELAY = 150; // milliseconds
const CLICK_RADIUS = 4; // pixels that the mouse may slip
const FIRST_PITCH = -0.25; // a little down, where the furniture stands

const canvas = document.querySelector('canvas');
const information = document.querySelector('iframe');
const source = canvas.getAttribute('data-source');

const view = {yaw: 0, pitch: FIRST_PITCH, spread: 0.9}; // spread: the tangent of half the larger angle of view
let faces = null;
let index = null; // all faces side by side, on which each item has a colour of its own
const items = [];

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

/// What `read` finds in a direction, when it is given the face, u (to the right) and v (up), both from -1 to 1.
function lookUp(x, y, z, read) {
    const ax = Math.abs(x), ay = Math.abs(y), az = Math.abs(z);
    if (az >= ax && az >= ay) return read(z < 0 ? 0 : 1, -x / z, y / az);
    if (ax >= ay) return read(x < 0 ? 2 : 3, z / x, y / ax);
    return read(y > 0 ? 4 : 5, x / ay, z / y);
}

function sample(face, u, v) {
    const size = faces[face].size, last = (size - 1) * 256 - 1, pixels = faces[face].pixels;
    const x = clamp(((u + 1) * size - 1) * 128 | 0, 0, last), y = clamp(((1 - v) * size - 1) * 128 | 0, 0, last);
    const at = (y >> 8) * size + (x >> 8);
    return blend(blend(pixels[at], pixels[at + 1], x & 255),
                 blend(pixels[at + size], pixels[at + size + 1], x & 255), y & 255);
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
            pixels[at++] = lookUp(middle[0] + side * right[0], middle[1], middle[2] + side * right[2], sample) |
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

/// The direction that lies by the angle `aside` beside that of an item's middle, on the side that `turn` tells.
function besideMiddle(item, aside, turn) {
    const phi = item.center[0], theta = item.center[1];
    const sp = Math.sin(phi), cp = Math.cos(phi), st = Math.sin(theta), ct = Math.cos(theta);
    const ahead = Math.cos(aside), right = Math.sin(aside) * Math.cos(turn), up = Math.sin(aside) * Math.sin(turn);
    return [ahead * sp * ct + right * cp - up * sp * st, ahead * st + up * ct, ahead * cp * ct - right * sp - up * cp * st];
}

function colourOnIndex(face, u, v) {
    const size = index.height;
    const x = clamp((u + 1) * size / 2 | 0, 0, size - 1), y = clamp((1 - v) * size / 2 | 0, 0, size - 1);
    return index.pixels[y * index.width + face * size + x] & 0xffffff;
}

/// Whether an item is seen there, and as far around as `margin`.
function isSeen(item, direction, margin) {
    const shows = (face, u, v) => colourOnIndex(face, u, v) === item.colour;
    return lookUp(direction[0], direction[1], direction[2], (face, u, v) =>
        shows(face, u, v) && (!margin || shows(face, u - margin, v) && shows(face, u + margin, v) &&
                                         shows(face, u, v - margin) && shows(face, u, v + margin)));
}

/// Where an item is marked: as near to its middle as it is seen. There may stand a table on the middle of a floor.
function markedDirection(item) {
    const STEP = 0.02, MARGIN = 0.03;
    for (const margin of index ? [MARGIN, 0] : [])
        for (let aside = 0; aside < Math.PI; aside += STEP)
            for (let turn = 0; turn < 2 * Math.PI; turn += STEP / Math.max(STEP, Math.sin(aside))) {
                const direction = besideMiddle(item, aside, turn);
                if (isSeen(item, direction, margin)) return direction;
            }
    return besideMiddle(item, 0, 0);
}

function objectAt(x, y) {
    if (!index) return null;
    const frame = axes(), right = (x - innerWidth / 2) / pixelsPerUnit(), up = (innerHeight / 2 - y) / pixelsPerUnit();
    const direction = frame.ahead.map((ahead, i) => ahead + right * frame.right[i] + up * frame.up[i]);
    return items.find(item => item.Type === 'Object' && isSeen(item, direction, 0));
}

function placeMarks() {
    const frame = axes();
    items.forEach(item => {
        const depth = dot(item.direction, frame.ahead);
        item.mark.hidden = depth < 0.05;
        if (item.mark.hidden) return;
        item.mark.style.left = innerWidth / 2 + dot(item.direction, frame.right) / depth * pixelsPerUnit() + 'px';
        item.mark.style.top = innerHeight / 2 - dot(item.direction, frame.up) / depth * pixelsPerUnit() + 'px';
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
    map.RED.forEach(red => red.GREEN.forEach(green => green.BLUE.forEach(item => {
        item.colour = red.cValue | green.cValue << 8 | item.cValue << 16; // as a canvas packs it
        item.direction = markedDirection(item);
        item.mark = document.getElementById('marks').appendChild(document.createElement('button'));
        item.mark.className = item.Type === 'Object' ? 'mark' : 'mark material';
        item.mark.addEventListener('click', () => inform(item));
        items.push(item);
    })));
    placeMarks();
}

// Loading and input

function loadImage(name) {
    return new Promise((resolve, reject) => {
        const image = new Image();
        image.onerror = reject;
        image.onload = () => resolve(image);
        image.src = source + name;
    });
}

function pixelsOf(image, width, height) {
    const copy = document.createElement('canvas');
    copy.width = width;
    copy.height = height;
    const context = copy.getContext('2d');
    context.drawImage(image, 0, 0, width, height);
    return new Int32Array(context.getImageData(0, 0, width, height).data.buffer);
}

function loadMap() {
    return new Promise(resolve => {
        const request = new XMLHttpRequest();
        request.onload = () => resolve(request.responseText);
        request.open('GET', source + 'map');
        request.send();
    });
}

Promise.all(FACES.map(loadImage)).then(images => {
    faces = images.map(image => {
        const size = Math.max(2, image.width);
        return {size: size, pixels: pixelsOf(image, size, size)};
    });
    draw(PIXELS_AT_REST);
});

loadImage('index').then(image => {
    index = {width: image.width, height: image.height, pixels: pixelsOf(image, image.width, image.height)};
}, () => {}).then(loadMap).then(readMap); // older views have no index

let drag = null;

canvas.addEventListener('mousedown', event => {
    drag = {x: event.clientX, y: event.clientY, yaw: view.yaw, pitch: view.pitch, turned: false};
    information.style.pointerEvents = 'none'; // its page would keep moves and the release to itself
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
    information.style.pointerEvents = '';
});
canvas.addEventListener('wheel', event => {
    view.spread = clamp(view.spread * Math.pow(1.1, Math.sign(event.deltaY)), 0.3, 1.5);
    event.preventDefault();
    redraw();
});
addEventListener('resize', redraw);
