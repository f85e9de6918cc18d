import type { CareerExplorerItem } from './careerExplorer';
import { type CareerExplorerFilters, inOrder, passes, wordsOf } from './careerSearch';

const MOST_SUGGESTED = 6;

/** For a search that finds nothing: careers whose words resemble those of the query, the best first. */
export function suggestCareerExplorerMatches(
  items: readonly CareerExplorerItem[],
  query: string,
  filters: CareerExplorerFilters,
  limit = MOST_SUGGESTED,
): CareerExplorerItem[] {
  const scorings = wordsOf(query).map(scoringBy);
  if (scorings.length === 0) return [];
  return inOrder(items, 'name')
    .flatMap((item) => {
      if (!passes(item, filters)) return [];
      const words = wordsIn(item.searchText);
      const matches = scorings.map((matchOf) => bestMatch(words, matchOf));
      if (matches.some(({ score }) => score === 0)) return [];
      const score = matches.reduce((total, match) => total + match.score, 0);
      return { item, score, isLoose: matches.some((match) => match.isLoose) };
    })
    .sort((a, b) => Number(a.isLoose) - Number(b.isLoose) || b.score - a.score)
    .slice(0, limit)
    .map(({ item }) => item);
}

/** How well a word of a career answers one of the query. */
interface Match {
  score: number;
  /** Only because the query's word contains the other, as "derecho" does "de". */
  isLoose: boolean;
}
const NO_MATCH: Match = { score: 0, isLoose: true };

/** The words of 2,000 careers are much the same: each is judged once. */
function scoringBy(wanted: string) {
  const judged = new Map<string, Match>();
  return (word: string) => {
    let match = judged.get(word);
    if (!match) {
      match = tokenMatch(wanted, word);
      judged.set(word, match);
    }
    return match;
  };
}

function bestMatch(words: readonly string[], matchOf: (word: string) => Match): Match {
  let { score, isLoose } = NO_MATCH;
  for (const word of words) {
    const match = matchOf(word);
    if (match.score > score) score = match.score;
    if (!match.isLoose) isLoose = false;
  }
  return { score, isLoose };
}

function tokenMatch(wanted: string, word: string): Match {
  const { length } = wanted;
  if (word === wanted) return { score: 4, isLoose: false };
  if (length >= 3 && word.startsWith(wanted)) return { score: 3, isLoose: false };
  const isPart = length >= 4 && word.includes(wanted);
  const isLoose = !isPart && !isMisspelt(wanted, word);
  if (length >= 3 && wanted.startsWith(word)) return { score: 3, isLoose };
  if (isPart || (length >= 4 && wanted.includes(word))) return { score: 2, isLoose };
  return isLoose ? NO_MATCH : { score: 1, isLoose };
}

/** One slip in words of 5 letters, two from 8 on. */
function isMisspelt(wanted: string, word: string) {
  if (wanted.length < 5) return false;
  const tolerance = wanted.length >= 8 ? 2 : 1;
  return Math.abs(word.length - wanted.length) <= tolerance && editDistance(wanted, word) <= tolerance;
}

/** Letters to insert, to leave out or to replace. */
function editDistance(one: string, other: string) {
  let previous = Array.from({ length: other.length + 1 }, (_, index) => index);
  for (let row = 1; row <= one.length; row += 1) {
    const current = [row];
    for (let column = 1; column <= other.length; column += 1) {
      const replaced = (previous[column - 1] ?? 0) + (one[row - 1] === other[column - 1] ? 0 : 1);
      current.push(Math.min(replaced, (previous[column] ?? 0) + 1, (current[column - 1] ?? 0) + 1));
    }
    previous = current;
  }
  return previous[other.length] ?? 0;
}

const knownWords = new Map<string, readonly string[]>();
function wordsIn(searchText: string) {
  let words = knownWords.get(searchText);
  if (!words) {
    words = [...new Set(wordsOf(searchText))];
    knownWords.set(searchText, words);
  }
  return words;
}
