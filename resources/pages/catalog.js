// The tabs of a catalog. Its entries are links only so that a drag carries their address.
'use strict';

const all = selector => Array.from(document.querySelectorAll(selector));
const tabs = all('.tabs button');
const rows = all('.row');

function choose(index) {
    tabs.forEach((tab, i) => tab.classList.toggle('current', i === index));
    rows.forEach((row, i) => row.hidden = i !== index);
    sessionStorage.setItem(location.pathname, index); // a change of mode loads the page anew
}

tabs.forEach((tab, i) => tab.addEventListener('click', () => choose(i)));
rows.forEach(row => {
    row.addEventListener('click', event => event.preventDefault());
    row.addEventListener('wheel', event => {
        row.scrollLeft += event.deltaX + event.deltaY;
        event.preventDefault();
    });
});

const last = Number(sessionStorage.getItem(location.pathname));
choose(last < tabs.length ? last : 0);
