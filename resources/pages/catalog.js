// The tabs of a catalog, and the drag of its entries, which carries their address.
'use strict';

const all = selector => Array.from(document.querySelectorAll(selector));
const tabs = all('.tabs button');
const rows = all('.row');

function scrollBack() {
    rows.forEach((row, i) => row.scrollLeft = sessionStorage.getItem(location.pathname + i));
}

function choose(index) {
    tabs.forEach((tab, i) => tab.classList.toggle('current', i === index));
    rows.forEach((row, i) => row.hidden = i !== index);
    scrollBack();
    sessionStorage.setItem(location.pathname, index); // a change of mode loads the page anew
}

tabs.forEach((tab, i) => tab.addEventListener('click', () => choose(i)));
rows.forEach((row, i) => {
    row.addEventListener('click', event => event.preventDefault());
    row.addEventListener('scroll', () => {
        // Under the menu and without a dock, the page is wider, and the row may end before its place.
        const end = row.scrollWidth - row.clientWidth;
        const isCutShort = row.scrollLeft === end && sessionStorage.getItem(location.pathname + i) > end;
        if (!isCutShort) sessionStorage.setItem(location.pathname + i, row.scrollLeft);
    });
    row.addEventListener('wheel', event => {
        row.scrollLeft += event.deltaX + event.deltaY;
        event.preventDefault();
    });
});

window.addEventListener('resize', scrollBack);

// The drag of a link keeps the picture under the pointer, where it hides the preview in the room.
all('figure').forEach(entry => {
    const picture = entry.querySelector('img');
    picture.draggable = true;
    entry.querySelector('figcaption').draggable = true;
    entry.addEventListener('dragstart', event => {
        event.dataTransfer.setData('text/plain', picture.dataset.metadata);
        event.dataTransfer.setDragImage(picture, -24, -24);
    });
});

const last = Number(sessionStorage.getItem(location.pathname));
choose(last < tabs.length ? last : 0);
