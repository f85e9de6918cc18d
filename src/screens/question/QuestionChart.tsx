import { memo, useMemo } from 'react';
import { View } from 'react-native';
import Svg, { Circle, G, Line, Path, Rect, Text } from 'react-native-svg';
import { useAppColorScheme } from '#/core/colorScheme';
import type { QuestionChart as Chart } from '#/study/questions/richContentSchema';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { useFullTextScale } from '#/ui/AppText';
import { CHART_WIDTH, layoutChart, numberText } from './chartLayout';
import { ScaledText } from './ScaledText';

interface QuestionChartProps {
  chart: Chart;
  /** The height of the drawing, whose width is 320 in the same units. */
  height?: number;
}

export const QuestionChart = memo(function QuestionChart({ chart, height = 220 }: QuestionChartProps) {
  useAppColorScheme();
  const { type, title, id, xLabel, yLabel } = chart;
  const fontSize = 10 * Math.min(1.25, useFullTextScale());
  const { plot, barWidth, gridLines, marks, labelSize, labelled } = useMemo(
    () => layoutChart(chart, height, fontSize),
    [chart, height, fontSize],
  );
  const small = { fill: colors.textMuted, fontFamily: 'Roboto, Helvetica, Arial, sans-serif', fontSize };
  /** The title of the y axis stands beside the drawing, not on its numbers. */
  const side = yLabel ? fontSize * 1.6 : 0;
  return (
    <View role="figure" aria-label={title ?? `Gráfico ${id}`} style={styles.card}>
      {title ? <ScaledText style={styles.title}>{title}</ScaledText> : null}
      <View
        accessible
        role="img"
        aria-label={spokenChart(chart)}
        style={{ aspectRatio: (CHART_WIDTH + side) / height, maxHeight: height }}
      >
        <Svg width="100%" height="100%" viewBox={`${-side} 0 ${CHART_WIDTH + side} ${height}`}>
          {gridLines.map(({ y, label }) => (
            <G key={y}>
              <Line x1={plot.left} x2={plot.right} y1={y} y2={y} stroke={colors.track} strokeDasharray="3 4" />
              <Text {...small} x={plot.left - 7} y={y + 3} textAnchor="end">
                {label}
              </Text>
            </G>
          ))}
          <Path
            d={`M${plot.left} ${plot.top}V${plot.bottom}H${plot.right}`}
            fill="none"
            stroke={colors.textMuted}
            strokeWidth={1.25}
          />
          {type === 'line' ? (
            <Path
              d={`M${marks.map(({ x, y }) => `${x} ${y}`).join('L')}`}
              fill="none"
              stroke={colors.primary}
              strokeWidth={3}
              strokeLinecap="round"
              strokeLinejoin="round"
            />
          ) : null}
          {marks.map(({ x, y }, at) =>
            type === 'bar' ? (
              <Rect
                // biome-ignore lint/suspicious/noArrayIndexKey: points may be equal and never move
                key={at}
                x={x - barWidth / 2}
                y={y}
                width={barWidth}
                height={plot.bottom - y}
                rx={4}
                fill={colors.turquoise}
              />
            ) : (
              // biome-ignore lint/suspicious/noArrayIndexKey: points may be equal and never move
              <Circle key={at} cx={x} cy={y} r={4} fill={colors.white} stroke={colors.primary} strokeWidth={2.5} />
            ),
          )}
          {labelled.map(({ x, label }) => (
            <Text {...small} key={x} fontSize={labelSize} x={x} y={height - 18} textAnchor="middle">
              {label}
            </Text>
          ))}
          {xLabel ? (
            <Text {...small} x={(plot.left + plot.right) / 2} y={height - 3} textAnchor="middle">
              {xLabel}
            </Text>
          ) : null}
          {yLabel ? (
            <Text
              {...small}
              transform={`translate(${-fontSize / 2} ${(plot.top + plot.bottom) / 2}) rotate(-90)`}
              textAnchor="middle"
            >
              {yLabel}
            </Text>
          ) : null}
        </Svg>
      </View>
    </View>
  );
});

/** Describes the chart for screen readers. */
function spokenChart({ type, points, xLabel, yLabel }: Chart) {
  const axes = [xLabel && `Eje horizontal: ${xLabel}.`, yLabel && `Eje vertical: ${yLabel}.`];
  const values = points.map(({ x, y, label }) => `${label ?? numberText(x)}: ${numberText(y)}`).join('; ');
  return [kinds[type], ...axes, `${values}.`].filter(Boolean).join(' ');
}

const kinds = { bar: 'Gráfico de barras.', line: 'Gráfico de líneas.', scatter: 'Gráfico de dispersión.' };

const styles = createThemedStyleSheet(() => ({
  card: {
    padding: spacing.md,
    gap: spacing.xs,
    borderWidth: 1,
    borderColor: colors.track,
    borderRadius: radii.md,
    backgroundColor: colors.surface,
  },
  title: { fontSize: 13, lineHeight: 18, fontWeight: '800' },
}));
