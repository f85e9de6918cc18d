import { z } from 'zod';

const text = z.string().min(1);

export const questionChartSchema = z.object({
  id: text,
  type: z.enum(['bar', 'line', 'scatter']),
  title: text.optional(),
  xLabel: text.optional(),
  yLabel: text.optional(),
  points: z.array(z.object({ x: z.number(), y: z.number(), label: text.optional() })).min(1),
});
export type QuestionChart = z.output<typeof questionChartSchema>;

export const dataTableSchema = z
  .object({
    id: text,
    caption: text.optional(),
    headers: z.array(text).min(1),
    rows: z.array(z.array(text).min(1)).min(1),
  })
  .superRefine(({ headers, rows }, context) => {
    rows.forEach((row, index) => {
      if (row.length !== headers.length)
        context.addIssue({
          code: 'custom',
          path: ['rows', index],
          message: 'Cada fila de una tabla debe tener la misma cantidad de columnas que el encabezado.',
        });
    });
  });
export type DataTable = z.output<typeof dataTableSchema>;

export const richContentBlockSchema = z.discriminatedUnion('type', [
  z.object({ type: z.literal('text'), text }),
  z.object({ type: z.literal('paragraph'), text }),
  z.object({ type: z.literal('math'), latex: text, display: z.boolean().default(true) }),
  z.object({ type: z.literal('image'), imageId: text, alt: text }),
  z.object({ type: z.literal('chart'), chartId: text, alt: text, chart: questionChartSchema.optional() }),
  z.object({ type: z.literal('table'), tableId: text, caption: text, table: dataTableSchema.optional() }),
]);
export type RichContentBlock = z.output<typeof richContentBlockSchema>;
