/*
 * Runs `videoAddress` over short, watch and embed links, which lead to one player address, and
 * over links that it must refuse.
 */
import { videoAddress } from './video-address';

const player = 'https://www.youtube-nocookie.com/embed/';

// The id needs eleven characters, so "abcdefghij" with ten gives null.
it.each([
  ['https://youtu.be/abcdefghij1?t=5', `${player}abcdefghij1`],
  ['https://www.youtube.com/watch?list=x&v=abcdefghij1#now', `${player}abcdefghij1`],
  ['https://www.youtube.com/embed/abcdefghij1', `${player}abcdefghij1`],
  ['https://www.youtube.com/embed/abcdefghij', null],
  ['https://www.youtube.com/channel/abcdefghij1', null],
  ['https://video.example.test/embed/abcdefghij1', null],
  ['https://example.test/?u=https://youtu.be/abcdefghij1', null],
  ['javascript://youtu.be/abcdefghij1', null],
  ['youtu.be', null],
])('plays %s from %s', (link, address) => {
  expect(videoAddress(link)).toBe(address);
});
