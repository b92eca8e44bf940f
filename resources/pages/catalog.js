// The tabs of a catalog, and the drag of its entries, which carries their address.
'use strict';

const all = selector => Array.from(document.querySelectorAll(selector));
const tabs = all('.tabs button');
const rows = all('.row');

function choose(index) {
    tabs.forEach((tab, i) => tab.classList.toggle('current', i === index));
    rows.forEach((row, i) => {
        row.hidden = i !== index;
        row.scrollLeft = sessionStorage.getItem(location.pathname + i);
    });
    sessionStorage.setItem(location.pathname, index); // a change of mode loads the page anew
}

tabs.forEach((tab, i) => tab.addEventListener('click', () => choose(i)));
rows.forEach((row, i) => {
    row.addEventListener('click', event => event.preventDefault());
    row.addEventListener('scroll', () => sessionStorage.setItem(location.pathname + i, row.scrollLeft));
    row.addEventListener('wheel', event => {
        row.scrollLeft += event.deltaX + event.deltaY;
        event.preventDefault();
    });
});

// The drag of a link keeps the picture under the pointer, where it hides the preview in the room.
all('figure').forEach(entry => {
    const picture = entry.querySelector('img');
    picture.draggable = true;
    picture.addEventListener('dragstart', event => {
        event.dataTransfer.setData('text/plain', picture.dataset.metadata);
        event.dataTransfer.setDragImage(picture, -24, -24);
    });
});

const last = Number(sessionStorage.getItem(location.pathname));
choose(last < tabs.length ? last : 0);
