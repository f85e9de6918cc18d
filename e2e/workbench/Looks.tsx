import { useState } from 'react';
import { View } from 'react-native';
import { subjectIds } from '#/core/subjects';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { FilterChip } from '#/ui/FilterChip';
import { IconButton } from '#/ui/IconButton';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { ProgressBar } from '#/ui/ProgressBar';
import { ScoreBadge } from '#/ui/ScoreBadge';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SearchInput } from '#/ui/SearchInput';
import { StatCard } from '#/ui/StatCard';
import { SubjectCard } from '#/ui/SubjectCard';
import { SubjectIcon } from '#/ui/SubjectIcon';
import { Group } from './Group';

const sizes = ['sm', 'md', 'lg'] as const;
const tones = ['blue', 'turquoise', 'purple', 'orange', 'coral'] as const;

/** Variations of the kit that the gallery doesn't show. */
export function Looks() {
  const [search, setSearch] = useState('fracciones');
  return (
    <ScreenContainer padded contentStyle={{ gap: 24, paddingVertical: 24 }} accessibilityLabel="Variaciones">
      <Group name="Text">
        {(['primary', 'secondary', 'brand', 'success', 'danger', 'warning'] as const).map((tone) => (
          <AppText key={tone} tone={tone} variant="body">
            Tono {tone}
          </AppText>
        ))}
        {(['score', 'titleSm', 'label', 'bodySm', 'micro'] as const).map((variant) => (
          <AppText key={variant} variant={variant}>
            742 {variant}
          </AppText>
        ))}
      </Group>
      <Group name="Cards">
        {(['elevated', 'outline', 'soft', 'dark'] as const).map((variant) => (
          <AppCard key={variant} variant={variant} onPress={() => undefined}>
            <AppText tone={variant === 'dark' ? 'inverse' : 'primary'}>Tarjeta {variant}</AppText>
          </AppCard>
        ))}
        <AppCard selected size="lg" accessibilityLabel="Tarjeta elegida">
          <AppText>Elegida</AppText>
        </AppCard>
        <AppCard loading onPress={() => undefined}>
          <AppText>Cargando</AppText>
        </AppCard>
        <AppCard disabled size="sm" onPress={() => undefined}>
          <AppText>Deshabilitada</AppText>
        </AppCard>
      </Group>
      <Group name="Buttons">
        {(['primary', 'secondary', 'outline', 'ghost', 'danger'] as const).flatMap((variant) =>
          sizes.map((size) => (
            <PrimaryButton
              key={variant + size}
              label={`${variant} ${size}`}
              variant={variant}
              size={size}
              fullWidth={false}
              leadingIcon={size === 'lg' ? 'bookmark' : undefined}
            />
          )),
        )}
        <PrimaryButton label="Guardar" loading loadingLabel="Guardando tus respuestas" size="sm" />
        <PrimaryButton
          label="Una etiqueta muy larga que no cabe en una sola línea de un teléfono y tampoco en dos líneas cuando el texto es grande"
          leadingIcon="flag"
          icon="arrow"
        />
        <PrimaryButton label="Y" fullWidth={false} />
      </Group>
      <Group name="Icon buttons">
        {(['solid', 'soft', 'outline', 'ghost'] as const).flatMap((variant) =>
          sizes.map((size) => (
            <IconButton
              key={variant + size}
              icon="bookmark"
              variant={variant}
              size={size}
              selected={size === 'lg'}
              accessibilityLabel={`${variant} ${size}`}
            />
          )),
        )}
      </Group>
      <Group name="Chips">
        {(['outline', 'soft', 'solid'] as const).flatMap((variant) =>
          sizes.map((size) => (
            <FilterChip key={variant + size} label={`${variant} ${size}`} variant={variant} size={size} icon="clock" />
          )),
        )}
        <FilterChip label="Elegido" selected />
        <FilterChip label="Cargando" loading />
        <FilterChip label="Deshabilitado" disabled />
      </Group>
      <Group name="Search">
        <SearchInput value={search} onChangeText={setSearch} size="lg" />
        <SearchInput value="" onChangeText={setSearch} error accessibilityLabel="Con error" />
        <SearchInput value="álgebra" onChangeText={setSearch} loading accessibilityLabel="Cargando" />
        <SearchInput value="álgebra" onChangeText={setSearch} disabled accessibilityLabel="Deshabilitado" />
      </Group>
      <Group name="Progress">
        <ProgressBar value={150} size="sm" style={{ width: '100%' }} />
        <ProgressBar value={-3} showValue label="Sin avance" style={{ width: '100%' }} />
        <ProgressBar value={1.5} max={7} showValue style={{ width: '100%' }} />
        <ProgressBar value={0} loading label="Cargando" style={{ width: '100%' }} />
      </Group>
      <Group name="Subjects">
        {subjectIds.flatMap((id) => [
          <SubjectIcon key={`${id}soft`} subjectId={id} variant="soft" accessibilityLabel={`Suave ${id}`} />,
          <SubjectIcon key={`${id}outline`} subjectId={id} variant="outline" size="sm" />,
        ])}
        {subjectIds.map((id) => (
          <SubjectCard
            key={id}
            subjectId={id}
            name="Historia y Cs. Sociales"
            subtitle="Formación ciudadana y economía"
            progress={0}
            variant="featured"
            onPress={() => undefined}
            style={{ width: '100%' }}
          />
        ))}
      </Group>
      <Group name="Figures">
        {tones.map((tone) => (
          <StatCard key={tone} value={0} label="días seguidos" tone={tone} icon={<AppIcon name="flame" size={20} />} />
        ))}
        {tones.flatMap((tone) =>
          sizes.map((size) => <ScoreBadge key={tone + size} score={742} tone={tone} size={size} variant="level" />),
        )}
        <ScoreBadge score={742} loading />
        <ScoreBadge score={742} disabled label="puntos PAES" />
        <View />
      </Group>
    </ScreenContainer>
  );
}
