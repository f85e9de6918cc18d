import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { MathExpression } from '#/screens/question/MathExpression';
import { QuestionReportSheet } from '#/screens/question/QuestionReportSheet';
import { ReadingPassage } from '#/screens/question/ReadingPassage';
import { ReadingQuestionPrompt } from '#/screens/question/ReadingQuestionPrompt';
import { RichQuestionContent } from '#/screens/question/RichQuestionContent';
import { ZoomableImage } from '#/screens/question/ZoomableImage';
import type { RichContentBlock } from '#/study/questions/richContentSchema';
import { AppCard } from '#/ui/AppCard';
import { AppText } from '#/ui/AppText';
import { images } from '#/ui/images';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { ScreenContainer } from '#/ui/ScreenContainer';

const formulas = [
  'x = \\frac{-b \\pm \\sqrt{b^2 - 4ac}}{2a}',
  'x^2 + \\frac{1}{2}x - a_{n+1} = \\left(\\frac{x+1}{x-1}\\right)^{10}',
  '\\sqrt[3]{8} + \\sqrt{\\frac{x^2 + y^2}{z_1}} \\geq \\pi r^2',
  'f(x) = \\begin{cases} x^2 + 1 & si x \\geq 0 \\\\ \\frac{1}{x} & si x < 0 \\end{cases}',
  '\\begin{cases} x + y + z = 6 \\\\ 2x - y = 0 \\\\ z = 3 \\end{cases}',
  '\\frac{1}{1 + \\frac{1}{1 + \\frac{1}{x}}}',
  '1 + 2 + 3 + 4 + 5 + 6 + 7 + 8 + 9 + 10 + \\cdot\\cdot\\cdot + 98 + 99 + 100 = \\frac{100 \\cdot 101}{2}',
];

formulas.push('x + y = 3 \\newline 2x - y = 0');

const paragraph = (text: string): RichContentBlock => ({ type: 'paragraph', text });

const inline = [
  paragraph('Considera que \\(a_n = 3n + 1\\) y que $x > 0$. ¿Cuánto vale $\\frac{x^2}{\\sqrt{x}}$ cuando $x = 4$?'),
  paragraph('Un pasaje cuesta $1.200 en la mañana y $3.400 en la noche. ¿Cuánto se paga por 2 de cada uno?'),
];

const rows = [
  ['Lunes', '12', '144', '1,5'],
  ['Martes', '9', '108', '0,75'],
  ['Miércoles', '11', '132', '10'],
];

const chart = (type: 'bar' | 'line' | 'scatter', points: { x: number; y: number; label?: string }[]) =>
  ({
    type: 'chart',
    chartId: type,
    alt: 'Cajas',
    chart: { id: type, type, title: 'Cajas recibidas', xLabel: 'Semana', yLabel: 'Cajas recibidas', points },
  }) satisfies RichContentBlock;

const figures: RichContentBlock[] = [
  {
    type: 'table',
    tableId: 'a',
    caption: 'Ventas por día',
    table: { id: 'a', headers: ['Día', 'Cajas'], rows: rows.map((row) => row.slice(0, 2)) },
  },
  {
    type: 'table',
    tableId: 'b',
    caption: 'Ventas por día',
    table: { id: 'b', headers: ['Día', 'Cajas', 'Unidades', 'Electronegatividad'], rows },
  },
  chart(
    'bar',
    [4, 9, 7, 12].map((y, x) => ({ x: x + 1, y, label: `Semana ${x + 1}` })),
  ),
  chart(
    'line',
    [2018, 2019, 2020, 2021, 2022].map((x, at) => ({ x, y: 12000 + ((at * 7) % 5) * 1500 })),
  ),
  chart(
    'scatter',
    [0.5, 1, 2.5, 4, 7].map((x) => ({ x, y: x * x - 3 })),
  ),
  { type: 'image', imageId: 'plano-01', alt: 'Plano de la bodega' },
  { type: 'table', tableId: 'c', caption: 'Notas' },
  { type: 'chart', chartId: 'd', alt: 'Lluvia' },
];

const story =
  'Cuando la municipalidad avisó que retiraría la banca rota de la esquina, nadie en el pasaje reclamó. Llevaba años inclinada y don Ismael era el único que se sentaba en ella, siempre con dos tazas de té: la suya y otra que se enfriaba a su lado.';

export function Questions() {
  const [isReporting, setIsReporting] = useState(false);
  const [isSending, setIsSending] = useState(false);
  return (
    <ScreenContainer padded contentStyle={{ gap: 16, paddingVertical: 24 }} accessibilityLabel="Preguntas">
      <Card name="Fórmulas">
        {formulas.map((latex) => (
          <MathExpression key={latex} latex={latex} display />
        ))}
      </Card>
      <Card name="Textos con fórmulas y precios">
        <RichQuestionContent blocks={inline} />
        <RichQuestionContent compact blocks={[{ type: 'text', text: '$20.400' }]} textStyle={{ fontSize: 15 }} />
      </Card>
      <Card name="Tablas y gráficos">
        <RichQuestionContent blocks={figures} />
        <ZoomableImage source={images.homeHero} alt="Una ciudad al amanecer, vista desde el cerro" />
      </Card>
      <ReadingPassage content={[paragraph(story), paragraph(story)]} />
      <ReadingPassage content={[paragraph(story)]} defaultExpanded={false} />
      <ReadingQuestionPrompt
        prompt={{
          title: 'La banca de don Ismael',
          paragraphs: [story, story],
          question: '¿Qué sugiere la segunda taza de té?',
        }}
      />
      <PrimaryButton label="Reportar" onPress={() => setIsReporting(true)} />
      <QuestionReportSheet
        visible={isReporting}
        submitting={isSending}
        onClose={() => setIsReporting(false)}
        onSubmit={() => setIsSending(true)}
      />
    </ScreenContainer>
  );
}

const Card = ({ name, children }: { name: string; children: ReactNode }) => (
  <AppCard variant="outline">
    <AppText variant="label">{name}</AppText>
    <View style={{ gap: 12, marginTop: 12 }}>{children}</View>
  </AppCard>
);
