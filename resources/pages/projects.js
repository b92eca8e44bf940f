'use strict';

// The newest project comes first. After a save, the page is reloaded and those that were there keep their
// order, or another one would come under the pointer.
const KEY = 'projects';
const list = document.querySelector('.cards');
const cards = Array.from(list.children);
const idOf = card => card.querySelector('a').pathname;

if (performance.navigation.type === performance.navigation.TYPE_RELOAD) {
    const before = JSON.parse(sessionStorage.getItem(KEY)) || [];
    const placeOf = card => before.indexOf(idOf(card)); // a new one comes before all
    cards.sort((a, b) => placeOf(a) - placeOf(b)).forEach(card => list.appendChild(card));
}
sessionStorage.setItem(KEY, JSON.stringify(cards.map(idOf)));
