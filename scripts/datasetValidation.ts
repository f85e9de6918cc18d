import { normalizeAdmissionName, validateCareerWeights } from '#/admission/data/admissionValidators';
import {
  type AdmissionDatasetMetadata,
  admissionDatasetMetadataSchema,
  type Campus,
  type CareerOffering,
  campusSchema,
  careerOfferingSchema,
  type University,
  universitySchema,
} from '#/admission/data/catalogueSchemas';
import type { AdmissionDataset } from '#/admission/data/expandCatalogue';
import {
  type AdmissionDataOrigin,
  type AdmissionDatasetStatus,
  electiveRuleSchema,
} from '#/admission/data/fieldSchemas';
import { ADMISSION_REGIONS } from '#/admission/data/regions';

export interface DatasetValidationIssue {
  level: 'error' | 'warning' | 'info';
  code: string;
  message: string;
  entityId?: string;
  path?: string;
}

/** When the data set was imported, and the SHA-256 of its source file. */
export interface DatasetImportAudit {
  importedAt: string;
  hash: string;
}

interface ReferenceEntry {
  id: string;
  referenceScore?: number | null;
  referenceYear?: number | null;
  referenceType?: string | null;
  sourceDocumentId?: string | null;
}
export interface DatasetToValidate extends Omit<AdmissionDataset, 'schemaVersion' | 'metadata'> {
  metadata?: AdmissionDatasetMetadata;
  references?: readonly ReferenceEntry[];
}

export interface DatasetValidationReport {
  schemaVersion: 1;
  dataset: {
    id: string;
    version: string;
    importedAt: string;
    hash: string;
    origin: AdmissionDataOrigin;
    universityCount: number;
    careerCount: number;
    status: AdmissionDatasetStatus;
  };
  issues: DatasetValidationIssue[];
  summary: Record<DatasetValidationIssue['level'], number>;
}

const REGION_CODES: ReadonlySet<string> = new Set(ADMISSION_REGIONS.map(({ code }) => code));
const isSha256 = (text: unknown) => typeof text === 'string' && /^[0-9a-f]{64}$/i.test(text);
const isMissing = (value: unknown) => typeof value !== 'string' || value.trim() === '';
/** Control characters, and what becomes of UTF-8 that was read as Windows-1252. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
const DAMAGE = /\ufffd|[\u00c2\u00c3].|\u00e2\u20ac|\u00f0\u0178|[\u0000-\u0008\u000b\u000c\u000e-\u001f]/u;

class Findings {
  /** In the order in which they were found. */
  readonly issues: DatasetValidationIssue[] = [];

  add(level: DatasetValidationIssue['level'], code: string, message: string, entityId?: string, path?: string) {
    this.issues.push({ level, code, message, ...(entityId && { entityId }), ...(path && { path }) });
  }

  /** Adds an error unless `holds` is true. */
  expect(holds: boolean, code: string, message: string, entityId?: string, path?: string) {
    if (!holds) this.add('error', code, message, entityId, path);
  }
}

/** Returns a function that tells whether it was already called with this value. */
function repetitions() {
  const seen = new Set<string>();
  return (value: string) => {
    const isRepeated = seen.has(value);
    seen.add(value);
    return isRepeated;
  };
}

type CatalogueRecord = University | Campus | CareerOffering;

function auditText(findings: Findings, { id }: CatalogueRecord, field: string, value: unknown) {
  findings.expect(!isMissing(value), 'MISSING_NAME', `Falta ${field}.`, id, field);
  const isDamaged = typeof value === 'string' && DAMAGE.test(value);
  findings.expect(!isDamaged, 'DAMAGED_TEXT', `Se detectaron caracteres dañados en ${field}.`, id, field);
}

function auditSource(findings: Findings, record: CatalogueRecord, kind: CareerOffering['recordType'] = 'catalog') {
  const { id, dataOrigin: origin, datasetStatus: status } = record;
  const refuse = (isWrong: boolean, code: string, message: string) => findings.expect(!isWrong, code, message, id);
  findings.expect(
    !isMissing(record.sourceDocumentId),
    'MISSING_SOURCE',
    'Falta sourceDocumentId.',
    id,
    'sourceDocumentId',
  );
  refuse(
    status === 'official' && origin !== 'official',
    'OFFICIAL_MARKED_CUSTOM',
    'Un registro con estado oficial debe tener origen official.',
  );
  refuse(
    status === 'preliminary' && origin === 'official',
    'OFFICIAL_WITH_PRELIMINARY_STATUS',
    'Un dato oficial no puede tener estado preliminar.',
  );
  refuse(
    status === 'official' && origin === 'preliminary_catalog',
    'PRELIMINARY_MARKED_OFFICIAL',
    'Un dato preliminar no puede marcarse con estado oficial.',
  );
  refuse(
    kind === 'catalog' && origin === 'user_custom',
    'CUSTOM_MARKED_OFFICIAL',
    'Un registro personalizado no puede importarse dentro de un catálogo.',
  );
  refuse(
    kind === 'custom' && origin !== 'user_custom',
    'CUSTOM_MARKED_OFFICIAL',
    'Una carrera personalizada no puede marcarse como oficial.',
  );
}

function auditMetadata(findings: Findings, metadata: AdmissionDatasetMetadata | undefined) {
  const id = metadata?.id;
  for (const { message, path } of admissionDatasetMetadataSchema.safeParse(metadata).error?.issues ?? [])
    findings.add('error', 'INVALID_METADATA', message, id, path.join('.'));
  const refuse = (isWrong: boolean, code: string, message: string) => findings.expect(!isWrong, code, message, id);
  const { status, dataOrigin: origin, checksum } = metadata ?? {};
  refuse(isMissing(metadata?.sourceDocumentId), 'MISSING_SOURCE', 'El dataset no declara su documento fuente.');
  if (isMissing(checksum)) refuse(true, 'MISSING_CHECKSUM', 'El dataset no declara checksum SHA-256.');
  else refuse(!isSha256(checksum), 'INVALID_CHECKSUM', 'El checksum del dataset no tiene formato SHA-256.');
  refuse(
    status === 'official' && origin !== 'official',
    'OFFICIAL_MARKED_CUSTOM',
    'Un dataset oficial debe tener origen official.',
  );
  refuse(origin === 'user_custom', 'CUSTOM_MARKED_OFFICIAL', 'Un dataset importado no puede tener origen user_custom.');
  refuse(
    status === 'preliminary' && origin !== 'preliminary_catalog',
    'INVALID_DATASET_STATE',
    'Un dataset preliminar debe tener origen preliminary_catalog.',
  );
}

function auditIds(findings: Findings, { universities, campuses, careers }: DatasetToValidate) {
  const lists = [
    ['universidad', universities],
    ['campus', campuses],
    ['carrera', careers],
  ] as const;
  for (const [label, records] of lists) {
    const isRepeated = repetitions();
    for (const { id } of records)
      findings.expect(!isRepeated(id), 'DUPLICATE_ID', `ID duplicado de ${label}: ${id}.`, id);
  }
  const isRepeated = repetitions();
  for (const { id } of [...universities, ...campuses, ...careers])
    findings.expect(!isRepeated(id), 'DUPLICATE_ID', `ID repetido entre entidades: ${id}.`, id);
}

function auditUniversities(findings: Findings, universities: readonly University[]) {
  const isRepeated = repetitions();
  for (const university of universities) {
    const { id, code, name } = university;
    const isValid = universitySchema.safeParse(university).success;
    findings.expect(isValid, 'INVALID_UNIVERSITY', 'Universidad con estructura o estado inválido.', id);
    auditText(findings, university, 'university.name', name);
    auditSource(findings, university);
    if (code) findings.expect(!isRepeated(code), 'DUPLICATE_CODE', `Código de universidad duplicado: ${code}.`, id);
  }
}

function auditCampuses(findings: Findings, campuses: readonly Campus[], universityIds: ReadonlySet<string>) {
  for (const campus of campuses) {
    const { id, name, city, universityId, regionCode } = campus;
    const isValid = campusSchema.safeParse(campus).success;
    findings.expect(isValid, 'INVALID_CAMPUS', 'Campus con estructura o estado inválido.', id);
    auditText(findings, campus, 'campus.name', name);
    auditText(findings, campus, 'campus.city', city);
    auditSource(findings, campus);
    const isKnown = universityIds.has(universityId);
    findings.expect(isKnown, 'UNKNOWN_UNIVERSITY', 'El campus referencia una universidad inexistente.', id);
    findings.expect(REGION_CODES.has(regionCode), 'INVALID_REGION', `Región inválida: ${regionCode}.`, id);
  }
}

function auditCareer(findings: Findings, career: CareerOffering) {
  const { id, electiveRequirement: elective, requiredTests: tests, requirements, weights } = career;
  const refuse = (isWrong: boolean, code: string, message: string) => findings.expect(!isWrong, code, message, id);
  refuse(
    career.requiresMathM2 !== tests.includes('mathM2'),
    'INCONSISTENT_M2',
    'requiresMathM2 no coincide con requiredTests.',
  );
  refuse(!electiveRuleSchema.safeParse(elective).success, 'INVALID_ELECTIVE_RULE', 'Regla de electiva inválida.');
  refuse(
    elective === 'science_only' && !tests.includes('science'),
    'INCONSISTENT_REQUIREMENTS',
    'La electiva de Ciencias exige la prueba de Ciencias.',
  );
  refuse(
    elective === 'history_only' && !tests.includes('history'),
    'INCONSISTENT_REQUIREMENTS',
    'La electiva de Historia exige la prueba de Historia.',
  );
  refuse(
    (elective === 'best_of_science_or_history' || elective === 'either_without_optimization') &&
      !tests.includes('science') &&
      !tests.includes('history'),
    'INCONSISTENT_REQUIREMENTS',
    'La electiva debe incluir Ciencias o Historia.',
  );
  refuse(
    requirements.specialTestRequired && !tests.includes('specialTest'),
    'INCONSISTENT_REQUIREMENTS',
    'Una prueba especial requerida debe aparecer en requiredTests.',
  );
  if (requirements.specialTestRequired && isMissing(requirements.specialTestName))
    findings.add('warning', 'MISSING_SPECIAL_TEST_NAME', 'La prueba especial requerida no tiene nombre.', id);
  refuse(
    weights !== null && !validateCareerWeights(weights),
    'INVALID_WEIGHTS',
    'Las ponderaciones están fuera de rango o no suman 100%.',
  );
  if (career.normalizedName !== normalizeAdmissionName(career.name))
    findings.add('warning', 'NORMALIZED_NAME_MISMATCH', 'normalizedName no coincide con el nombre de carrera.', id);
}

function auditReferences(findings: Findings, references: readonly ReferenceEntry[]) {
  for (const { id, referenceScore, referenceYear, referenceType, sourceDocumentId } of references) {
    if (referenceScore === null || referenceScore === undefined) continue;
    findings.expect(!!referenceYear, 'REFERENCE_MISSING_YEAR', 'Una referencia con puntaje requiere año.', id);
    findings.expect(!!referenceType, 'REFERENCE_MISSING_TYPE', 'Una referencia con puntaje requiere tipo.', id);
    if (isMissing(sourceDocumentId)) findings.add('warning', 'MISSING_SOURCE', 'La referencia no declara fuente.', id);
  }
}

/** Checks a whole catalogue before it is imported. */
export class DatasetValidationService {
  validate(dataset: DatasetToValidate): DatasetValidationIssue[] {
    const { metadata, universities, campuses, careers, references = [] } = dataset;
    const findings = new Findings();
    auditMetadata(findings, metadata);
    auditIds(findings, dataset);
    auditUniversities(findings, universities);
    const universityIds = new Set(universities.map(({ id }) => id));
    auditCampuses(findings, campuses, universityIds);

    const campusById = new Map(campuses.map((campus) => [campus.id, campus]));
    const isRepeated = repetitions();
    for (const career of careers) {
      const { id, name, universityId, campusId, regionCode, code } = career;
      const isValid = careerOfferingSchema.safeParse(career).success;
      findings.expect(isValid, 'INVALID_CAREER', 'Carrera con estructura o estado inválido.', id);
      auditText(findings, career, 'career.name', name);
      auditSource(findings, career, career.recordType);
      const isKnown = universityIds.has(universityId);
      findings.expect(isKnown, 'UNKNOWN_UNIVERSITY', 'La carrera referencia una universidad inexistente.', id);
      const isAtItsCampus = campusById.get(campusId)?.universityId === universityId;
      findings.expect(isAtItsCampus, 'UNKNOWN_CAMPUS', 'La carrera referencia un campus inexistente o ajeno.', id);
      findings.expect(REGION_CODES.has(regionCode), 'INVALID_REGION', `Región inválida: ${regionCode}.`, id);
      const place = `${universityId}:${campusId}:${code}`;
      findings.expect(!isRepeated(place), 'DUPLICATE_CODE', `Código de carrera duplicado: ${code}.`, id);
      auditCareer(findings, career);
    }
    auditReferences(findings, references);
    if (careers.length === 0) findings.add('info', 'EMPTY_CATALOG', 'El dataset no contiene carreras todavía.');
    return findings.issues;
  }

  report(
    dataset: DatasetToValidate & { metadata: AdmissionDatasetMetadata },
    { importedAt, hash }: DatasetImportAudit,
  ): DatasetValidationReport {
    const { id, version, dataOrigin: origin, status } = dataset.metadata;
    const issues = this.validate(dataset);
    if (!isSha256(hash))
      issues.push({
        level: 'error',
        code: 'INVALID_AUDIT_HASH',
        message: 'El hash auditado no tiene formato SHA-256.',
        entityId: id,
        path: 'hash',
      });
    const countOf = (level: DatasetValidationIssue['level']) => issues.filter((issue) => issue.level === level).length;
    return {
      schemaVersion: 1,
      dataset: {
        id,
        version,
        importedAt,
        hash,
        origin,
        universityCount: dataset.universities.length,
        careerCount: dataset.careers.length,
        status,
      },
      issues,
      summary: { error: countOf('error'), warning: countOf('warning'), info: countOf('info') },
    };
  }

  formatConsoleReport({ dataset, summary, issues }: DatasetValidationReport): string {
    return [
      `Dataset ${dataset.id} v${dataset.version}`,
      `Origen: ${dataset.origin} · estado: ${dataset.status}`,
      `Importado: ${dataset.importedAt}`,
      `SHA-256: ${dataset.hash}`,
      `Universidades: ${dataset.universityCount} · Carreras: ${dataset.careerCount}`,
      `Resultado: ${summary.error} error(es), ${summary.warning} advertencia(s), ${summary.info} informativo(s).`,
      ...issues.map(
        ({ level, code, entityId, message }) =>
          `[${level.toUpperCase()}] ${code}${entityId ? ` (${entityId})` : ''}: ${message}`,
      ),
    ].join('\n');
  }
}

export const datasetValidationService = new DatasetValidationService();
