import { type LegacyQuestionInput, toQuestion } from './legacyQuestion';
import type { Passage } from './questionSchema';

const neighbourhoodText =
  'Cuando la municipalidad avisó que retiraría la banca rota de la esquina, nadie en el pasaje reclamó. Llevaba años inclinada y don Ismael era el único que se sentaba en ella, siempre con dos tazas de té: la suya y otra que se enfriaba a su lado. El día del retiro, sin embargo, los vecinos se encontraron ahí sin haberse puesto de acuerdo. Uno traía clavos; otra, un resto de pintura; los niños, preguntas. Al atardecer la banca seguía torcida, pero tenía cuatro patas firmes y tanta gente encima que don Ismael tuvo que tomarse el té de pie.';

const inputs: readonly LegacyQuestionInput[] = [
  {
    id: 'm1-num-01',
    subjectId: 'm1',
    topic: 'Números',
    difficulty: 'Inicial',
    prompt: 'Una mochila de $24.000 tiene un 15 % de descuento. ¿Cuánto se paga por ella?',
    options: ['$3.600', '$20.400', '$22.500', '$23.985'],
    correctIndex: 1,
    explanation: 'El descuento es 24.000 · 0,15 = 3.600 pesos. Se pagan 24.000 − 3.600 = 20.400 pesos.',
  },
  {
    id: 'm1-alg-02',
    subjectId: 'm1',
    topic: 'Álgebra',
    difficulty: 'Inicial',
    prompt: '¿Qué valor de x cumple la igualdad 3(x − 2) = 15?',
    options: ['3', '5', '17/3', '7'],
    correctIndex: 3,
    explanation: 'Al dividir ambos lados por 3 queda x − 2 = 5, y al sumar 2 se obtiene x = 7.',
  },
  {
    id: 'm1-geo-03',
    subjectId: 'm1',
    topic: 'Geometría',
    difficulty: 'Avanzada',
    prompt:
      'Por dentro, una lata cilíndrica tiene 4 cm de radio y 6 cm de altura. ¿Cuánto mide la varilla recta y muy delgada más larga que cabe en ella?',
    options: ['2√13 cm', '8 cm', '10 cm', '14 cm'],
    correctIndex: 2,
    explanation:
      'La varilla va de un borde de la base al borde opuesto de la tapa. Con el diámetro y la altura se forma un triángulo rectángulo: √(8² + 6²) = 10 cm.',
  },
  {
    id: 'm1-pro-04',
    subjectId: 'm1',
    topic: 'Probabilidad',
    difficulty: 'Intermedia',
    prompt:
      'En una bolsa hay 4 bolitas rojas y 6 azules. Se sacan dos al azar, una tras otra y sin devolver la primera. ¿Cuál es la probabilidad de que ambas sean rojas?',
    options: ['2/15', '4/25', '2/5', '11/15'],
    correctIndex: 0,
    explanation:
      'La primera es roja con probabilidad 4/10. Entonces quedan 3 rojas entre 9 bolitas: 4/10 · 3/9 = 12/90 = 2/15.',
  },
  {
    id: 'm2-fun-01',
    subjectId: 'm2',
    topic: 'Funciones',
    difficulty: 'Intermedia',
    prompt: 'Si f(x) = 2x − 3 y g(x) = x² + 1, ¿cuál es el valor de f(g(2))?',
    options: ['2', '5', '6', '7'],
    correctIndex: 3,
    explanation: 'Primero se evalúa la función interior: g(2) = 2² + 1 = 5. Luego f(5) = 2 · 5 − 3 = 7.',
  },
  {
    id: 'm2-est-02',
    subjectId: 'm2',
    topic: 'Estadística',
    difficulty: 'Intermedia',
    prompt:
      'En un consultorio la espera tiene una media de 30 minutos y una desviación estándar de 8 minutos. ¿Qué puntaje z corresponde a una espera de 46 minutos?',
    options: ['0,5', '1,5', '2', '16'],
    correctIndex: 2,
    explanation: 'El puntaje z cuenta las desviaciones estándar que separan al dato de la media: (46 − 30)/8 = 2.',
  },
  {
    id: 'm2-cal-03',
    subjectId: 'm2',
    topic: 'Cálculo',
    difficulty: 'Avanzada',
    prompt:
      'Durante 3 años se depositan $200.000 al comienzo de cada año, con un 10 % de interés compuesto anual. ¿Cuánto dinero hay al terminar el tercer año?',
    options: ['$660.000', '$662.000', '$728.200', '$798.600'],
    correctIndex: 2,
    explanation:
      'Los depósitos ganan interés durante 3, 2 y 1 años: 200.000 · (1,1³ + 1,1² + 1,1) = 200.000 · 3,641 = 728.200 pesos.',
  },
  {
    id: 'm2-geo-04',
    subjectId: 'm2',
    topic: 'Geometría',
    difficulty: 'Inicial',
    prompt: '¿Cuál es la distancia entre los puntos A(1, 2) y B(7, 10)?',
    options: ['2√7', '10', '14', '100'],
    correctIndex: 1,
    explanation: 'Las coordenadas difieren en 6 y en 8, así que la distancia es √(6² + 8²) = √100 = 10.',
  },
  {
    id: 'cl-int-01',
    subjectId: 'lectora',
    topic: 'Interpretar',
    difficulty: 'Intermedia',
    context: `“${neighbourhoodText}”`,
    passageId: 'passage-lectora-barrio',
    prompt: '¿Qué sugiere el final del relato?',
    options: [
      'Que los vecinos hicieron suyo un lugar que antes usaba una sola persona.',
      'Que don Ismael se enojó porque otras personas le quitaron su asiento.',
      'Que la municipalidad desistió del retiro al ver reclamar a los vecinos.',
      'Que el arreglo fue tan malo que nadie logró sentarse en la vieja banca.',
    ],
    correctIndex: 0,
    explanation:
      'Al comienzo solo don Ismael usaba la banca. Al final está llena de gente: el arreglo la volvió un lugar de encuentro.',
  },
  {
    id: 'cl-int-04',
    subjectId: 'lectora',
    topic: 'Interpretar',
    difficulty: 'Intermedia',
    context: `“${neighbourhoodText}”`,
    passageId: 'passage-lectora-barrio',
    prompt: '¿Qué da a entender la segunda taza de té de don Ismael?',
    options: [
      'Que vendía té a quienes pasaban por la esquina.',
      'Que el frío de la tarde le hacía tomar más té.',
      'Que esperaba una compañía que no llegaba.',
      'Que olvidaba cuántas tazas había servido.',
    ],
    correctIndex: 2,
    explanation:
      'La segunda taza “se enfriaba a su lado”: estaba servida para otra persona, pero él era el único que se sentaba ahí.',
  },
  {
    id: 'cl-loc-03',
    subjectId: 'lectora',
    topic: 'Localizar',
    difficulty: 'Inicial',
    context:
      '“La biblioteca Los Aromos atiende de martes a sábado, de 10:00 a 18:30. Cada préstamo dura 14 días y puede renovarse una vez, salvo que otra persona haya reservado el libro.”',
    prompt: '¿Qué impide renovar un préstamo por primera vez?',
    options: [
      'Que el plazo de 14 días no haya terminado.',
      'Que otra persona haya reservado el libro.',
      'Que el libro se haya pedido un día sábado.',
      'Que la renovación se pida antes de las 18:30.',
    ],
    correctIndex: 1,
    explanation: 'El aviso permite una renovación “salvo que otra persona haya reservado el libro”.',
  },
  {
    id: 'cl-eva-02',
    subjectId: 'lectora',
    topic: 'Evaluar',
    difficulty: 'Avanzada',
    context:
      '“Nueve de cada diez personas que renovaron su plan con nosotros dicen que su salud mejoró. ¿Qué esperas para entrenar en Gimnasio Cumbre?”',
    prompt: '¿Por qué la cifra del aviso no prueba que entrenar ahí mejore la salud?',
    options: [
      'Porque una de cada diez personas no notó ninguna mejora.',
      'Porque el aviso termina con una pregunta y no con un dato.',
      'Porque nombra la salud en general y no el peso o la fuerza.',
      'Porque deja fuera a quienes abandonaron el gimnasio.',
    ],
    correctIndex: 3,
    explanation:
      'Solo se preguntó a quienes renovaron, que son justamente los más conformes. Falta la opinión de quienes se fueron.',
  },
  {
    id: 'cn-bio-01',
    subjectId: 'ciencias',
    topic: 'Biología',
    difficulty: 'Inicial',
    prompt: '¿Qué organelo produce la mayor parte del ATP de una célula animal que dispone de oxígeno?',
    options: ['El aparato de Golgi.', 'La mitocondria.', 'El lisosoma.', 'El ribosoma.'],
    correctIndex: 1,
    explanation: 'En la mitocondria ocurre la respiración celular, que con oxígeno produce la mayor parte del ATP.',
  },
  {
    id: 'cn-fis-02',
    subjectId: 'ciencias',
    topic: 'Física',
    difficulty: 'Intermedia',
    prompt:
      'Una caja de 5 kg avanza por un piso horizontal. Se la empuja hacia adelante con 30 N, y el roce es de 10 N. ¿Cuál es su aceleración?',
    options: ['4 m/s²', '6 m/s²', '8 m/s²', '20 m/s²'],
    correctIndex: 0,
    explanation:
      'El roce se opone al movimiento, así que la fuerza neta es 30 − 10 = 20 N. La aceleración es 20/5 = 4 m/s².',
  },
  {
    id: 'cn-qui-03',
    subjectId: 'ciencias',
    topic: 'Química',
    difficulty: 'Avanzada',
    prompt:
      'Se queman por completo 8 g de metano (CH₄). Si las masas molares son C = 12, H = 1 y O = 16 g/mol, ¿cuánta agua se forma?',
    options: ['8 g', '9 g', '18 g', '36 g'],
    correctIndex: 2,
    explanation:
      'La reacción es CH₄ + 2 O₂ → CO₂ + 2 H₂O. En 8 g hay 8/16 = 0,5 mol de metano, que forman 1 mol de agua: 18 g.',
  },
  {
    id: 'hc-ciu-01',
    subjectId: 'historia',
    topic: 'Formación ciudadana',
    difficulty: 'Inicial',
    prompt: '¿Qué institución discute y vota los proyectos de ley en Chile?',
    options: ['El Congreso Nacional.', 'La Corte Suprema.', 'El Servicio Electoral.', 'La Contraloría General.'],
    correctIndex: 0,
    explanation:
      'El Congreso Nacional, formado por la Cámara de Diputadas y Diputados y el Senado, discute y vota las leyes.',
  },
  {
    id: 'hc-eco-02',
    subjectId: 'historia',
    topic: 'Economía',
    difficulty: 'Intermedia',
    prompt:
      'Una helada arruina parte de la cosecha de paltas, mientras la demanda se mantiene. ¿Qué se espera en un mercado competitivo?',
    options: [
      'Baja el precio y se venden más paltas.',
      'Baja el precio y se venden menos paltas.',
      'Sube el precio y se venden más paltas.',
      'Sube el precio y se venden menos paltas.',
    ],
    correctIndex: 3,
    explanation:
      'La oferta se reduce y la demanda no cambia: el nuevo equilibrio tiene un precio mayor y una cantidad menor.',
  },
  {
    id: 'hc-his-03',
    subjectId: 'historia',
    topic: 'Historia',
    difficulty: 'Avanzada',
    prompt: '¿Cómo afectó a Chile la difusión del salitre sintético después de la Primera Guerra Mundial?',
    options: [
      'Impulsó la venta de salitre natural a Europa.',
      'Debilitó la principal fuente de ingresos fiscales.',
      'Hizo que el cobre dejara de exportarse por años.',
      'Llevó a abrir las primeras salitreras del norte.',
    ],
    correctIndex: 1,
    explanation:
      'El fisco vivía sobre todo del impuesto a la exportación de salitre. El producto sintético redujo sus ventas y su precio.',
  },
];

export const seedQuestions = inputs.map(toQuestion);

export const seedPassages: readonly Passage[] = [
  {
    id: 'passage-lectora-barrio',
    subject: 'lectora',
    title: 'La banca de la esquina',
    content: [{ type: 'paragraph', text: neighbourhoodText }],
    internalSource: 'quillora-seed-v1',
    version: 1,
    status: 'reviewed',
    createdAt: '2026-01-01T00:00:00.000Z',
    updatedAt: '2026-01-01T00:00:00.000Z',
  },
];
