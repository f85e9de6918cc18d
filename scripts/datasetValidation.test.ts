import { admissionDataset, preliminaryCareers } from '#/admission/data/preliminaryCatalogue';
import { aCareer, SOME_TIME } from '#/testing/plannerRecords';
import { datasetValidationService } from './datasetValidation';

describe('the checks of a catalogue', () => {
  const { universities, campuses } = admissionDataset;
  const codesOf = (changed: Partial<typeof admissionDataset>) =>
    datasetValidationService
      .validate({ ...admissionDataset, careers: preliminaryCareers.slice(0, 1), ...changed })
      .map(({ level, code }) => `${level} ${code}`);
  const [career = aCareer()] = preliminaryCareers;
  const [university] = universities as [(typeof universities)[0]];

  test.each<[string, Partial<typeof admissionDataset>, string[]]>([
    ['that there are no careers', { careers: [] }, ['info EMPTY_CATALOG']],
    [
      'a career listed twice',
      { careers: [career, career] },
      ['error DUPLICATE_ID', 'error DUPLICATE_ID', 'error DUPLICATE_CODE'],
    ],
    [
      'a name read in the wrong encoding',
      { careers: [{ ...career, name: 'DISE\u00c3\u0091O' }] },
      ['error INVALID_CAREER', 'error DAMAGED_TEXT', 'warning NORMALIZED_NAME_MISMATCH'],
    ],
    [
      'a preliminary career called official',
      { careers: [{ ...career, weights: null, dataOrigin: 'preliminary_catalog' }] },
      ['error INVALID_CAREER', 'error OFFICIAL_MARKED_CUSTOM', 'error PRELIMINARY_MARKED_OFFICIAL'],
    ],
    [
      "a campus with a university's id",
      { campuses: campuses.map((campus, index) => (index === 109 ? { ...campus, id: university.id } : campus)) },
      ['error DUPLICATE_ID'],
    ],
    [
      'a checksum with a space behind it',
      { metadata: { ...admissionDataset.metadata, checksum: `${admissionDataset.metadata.checksum} ` } },
      ['error INVALID_METADATA', 'error INVALID_CHECKSUM'],
    ],
  ])('find %s', (_name, changed, codes) => {
    expect(codesOf(changed)).toEqual(codes);
  });

  test('find no faults in the built-in careers', () => {
    const hash = admissionDataset.metadata.checksum ?? '';
    const report = datasetValidationService.report(admissionDataset, { importedAt: SOME_TIME, hash });
    expect(datasetValidationService.formatConsoleReport(report).split('\n').slice(4)).toEqual([
      `Universidades: ${universities.length} · Carreras: ${preliminaryCareers.length}`,
      'Resultado: 0 error(es), 0 advertencia(s), 0 informativo(s).',
    ]);
  });
});
