import { expandCatalogue, summarizeRegions } from '#/admission/data/expandCatalogue';
import { buildCareerExplorerIndex } from '#/admission/engine/explorer/careerExplorer';
import { EMPTY_CAREER_EXPLORER_FILTERS, searchCareerExplorerIndex } from '#/admission/engine/explorer/careerSearch';
import { suggestCareerExplorerMatches } from '#/admission/engine/explorer/careerSuggestions';
import { careerTable } from '#/content/admission/careerTable';
import { ALL_SCORES, TIME } from '#/testing/careerExamples';
import { timesOf } from './times';

export const name = 'Careers to apply for (2,150)';

const search = (items: ReturnType<typeof buildCareerExplorerIndex>, query: string) =>
  searchCareerExplorerIndex(items, query, EMPTY_CAREER_EXPLORER_FILTERS, 'name');

export async function run() {
  const catalogue = expandCatalogue(careerTable);
  const json = JSON.stringify(catalogue);
  const regions = summarizeRegions(catalogue).items;
  const listOf = ({ universities, campuses, careers }: typeof catalogue, academicScores = ALL_SCORES) =>
    buildCareerExplorerIndex({
      universities,
      campuses,
      regions,
      catalogCareers: careers,
      customCareers: [],
      targets: [],
      projections: [],
      weightings: [],
      academicScores,
      calculatedAt: TIME,
    });
  let mathM1 = 100;
  const changedScores = () => {
    mathM1 += 1;
    return ALL_SCORES.map((score) => (score.factor === 'mathM1' ? { ...score, value: mathM1 } : score));
  };
  const items = listOf(catalogue);
  const parse = () => JSON.parse(json);
  const times = timesOf({
    parse,
    changed: () => search(listOf(catalogue, changedScores()), ''),
    search: () => {
      search(items, 'enfremeria valparaiso');
      suggestCareerExplorerMatches(items, 'enfremeria valparaiso', EMPTY_CAREER_EXPLORER_FILTERS);
    },
  });
  const firstTimes = timesOf({ parse, first: () => search(listOf(expandCatalogue(careerTable)), '') });
  const against = 'against parsing the same careers as JSON';
  return [
    {
      what: `the first list, from the catalogue's file on, ${against}`,
      ratio: firstTimes.first / firstTimes.parse,
      most: 2.5,
    },
    { what: `all of them after a changed score, ${against}`, ratio: times.changed / times.parse, most: 2 },
    { what: `a search that ends in suggestions, ${against}`, ratio: times.search / times.parse, most: 0.5 },
  ];
}
