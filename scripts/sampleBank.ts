/**
 * A question bank of full size with invented texts, for tests and benchmarks. Never import it in `src`: students must
 * not see it.
 */
import { contentBankBlocks } from '#/content/questions';
import {
  type BlockQuestion,
  expandBlock,
  type QuestionBlock,
  type SourceBlock,
  type SourceQuestion,
} from '#/content/questions/authoring';

const PEOPLE = [
  'Antonia',
  'Benjamín',
  'Catalina',
  'Diego',
  'Emilia',
  'Felipe',
  'Gabriela',
  'Hernán',
  'Isidora',
  'Joaquín',
];
const PLACES = [
  'Arica',
  'Copiapó',
  'Ovalle',
  'Valparaíso',
  'Rancagua',
  'Talca',
  'Chillán',
  'Temuco',
  'Valdivia',
  'Castro',
];
const THINGS = [
  'cuadernos',
  'empanadas',
  'boletos',
  'plantas',
  'botellas',
  'ladrillos',
  'libros',
  'frascos',
  'sillas',
  'cartas',
];
const itemInCycle = (list: readonly string[], at: number) => list[at % list.length] ?? '';

/** A question about boxes in a shop. Each serial number gives other numbers, so that no two questions are the same. */
function item(serial: number): SourceQuestion {
  const [boxes, inBox] = [3 + (serial % 89), 4 + Math.floor(serial / 89)];
  const total = boxes * inBox;
  const thing = itemInCycle(THINGS, serial);
  return {
    seconds: 50 + (serial % 10) * 10,
    competency: 'Resolución de problemas',
    skill: 'Resolver',
    tags: [thing, `muestra-${serial % 97}`],
    key: 'B',
    ask: `${itemInCycle(PEOPLE, serial)} recibe en ${itemInCycle(PLACES, serial + 3)} ${boxes} cajas con ${inBox} ${thing} cada una y las ordena en la bodega. ¿Cuántas unidades recibe en total?`,
    right: `${total} ${thing}.`,
    wrong: [`${boxes + inBox} ${thing}.`, `${total + inBox} ${thing}.`, `${total + boxes} ${thing}.`],
    why: `Cada una de las ${boxes} cajas trae ${inBox} unidades, así que hay ${boxes} · ${inBox} = ${total} ${thing}.`,
    hint: 'Piensa cuántas veces se repite el contenido de una caja.',
    proof: `Al repartir ${total} unidades en ${boxes} cajas quedan ${inBox} en cada una.`,
  };
}

function readingText(serial: number) {
  const [who, where, what] = [
    itemInCycle(PEOPLE, serial),
    itemInCycle(PLACES, serial + 5),
    itemInCycle(THINGS, serial + 2),
  ];
  const sentences = [
    `${who} volvió a ${where} en la semana ${serial + 1} del año con la idea de abrir un taller de ${what}.`,
    'La primera mañana no llegó nadie, y la segunda apenas se asomó una vecina que buscaba la oficina de correos.',
    'En lugar de cerrar, colgó en la puerta una hoja que decía: “Se aprende mirando, se mira gratis”.',
    'Al mediodía había once personas alrededor de la mesa, ninguna con intención de comprar.',
    `Alguien preguntó para qué servían tantas cosas, y ${who} respondió que todavía no lo sabía.`,
    'Desde entonces el taller abre cuando suena la sirena del puerto y cierra cuando se termina la conversación.',
    'Los informes de la municipalidad lo registran como comercio menor; los niños, como la mejor parte del camino a casa.',
  ];
  return { title: `El taller de ${who} (${serial + 1})`, body: sentences.join(' ') };
}

/** The bank in the form in which writers write their blocks. */
export function sampleSources(): SourceBlock[] {
  let serial = 0;
  return contentBankBlocks.map(({ blockId, topic, subject, questions }) => {
    const items = questions.map(() => item(serial++));
    const source = { id: blockId, stem: `muestra-${blockId}`, topic, subtopic: `Muestra de ${topic}` };
    if (subject !== 'lectora') return { ...source, questions: items };
    const texts = [0, 5, 10, 15].map((from) => ({
      ...readingText(serial - 20 + from),
      questions: items.slice(from, from + 5),
    }));
    return { ...source, texts };
  });
}

const paragraph = (text: string) => ({ type: 'paragraph', text });

/** One example of each kind of content besides text. */
const extras = [
  { type: 'math', latex: '\\frac{x^2 - 4}{\\sqrt{x + 2}}', display: true },
  {
    type: 'table',
    tableId: 'muestra-tabla',
    caption: 'Ventas por día',
    table: {
      id: 'muestra-tabla',
      headers: ['Día', 'Cajas', 'Unidades'],
      rows: [
        ['Lunes', '12', '144'],
        ['Martes', '9', '108'],
      ],
    },
  },
  ...['bar', 'line', 'scatter'].map((type) => ({
    type: 'chart',
    chartId: `muestra-${type}`,
    alt: 'Cajas recibidas por semana',
    chart: {
      id: `muestra-${type}`,
      type,
      title: 'Cajas recibidas',
      xLabel: 'Semana',
      yLabel: 'Cajas',
      points: [4, 9, 7, 12].map((y, x) => ({ x: x + 1, y, label: `S${x + 1}` })),
    },
  })),
  { type: 'image', imageId: 'muestra-imagen', alt: 'Plano de la bodega' },
  paragraph('Considera que \\(a_n = 3n + 1\\) y que $x > 0$.'),
];

/** 1,670 questions in 87 blocks. Except in reading, every third question has more than text. */
export function sampleBlocks(): QuestionBlock[] {
  let added = 0;
  const withExtra = (question: BlockQuestion, at: number) =>
    at % 3 === 0
      ? { ...question, promptRichContent: [...question.promptRichContent, extras[added++ % extras.length]] }
      : question;
  return sampleSources()
    .map(expandBlock)
    .map((block) =>
      block.subject === 'lectora'
        ? { ...block, passages: [passageOf(block)] }
        : { ...block, questions: block.questions.map(withExtra) },
    ) as QuestionBlock[];
}

function passageOf({ subject, blockId }: QuestionBlock) {
  const { title, body } = readingText(blockId.length);
  const date = '2026-07-21T00:00:00.000Z';
  return {
    id: `muestra-pasaje-${blockId}`,
    subject,
    title,
    content: [paragraph(body)],
    internalSource: 'muestra',
    version: 1,
    status: 'draft',
    createdAt: date,
    updatedAt: date,
  };
}
