import { AppHeader } from '#/ui/AppHeader';
import { AppHeaderArtwork } from '#/ui/artwork/AppHeaderArtwork';
import { ChileIllustrationHeader } from '#/ui/artwork/ChileIllustrationHeader';
import { IconButton } from '#/ui/IconButton';
import { useResponsiveLayout } from '#/ui/responsive';
import { ScreenContainer } from '#/ui/ScreenContainer';

const artworks = [
  'aurora',
  'progress',
  'results',
  'review',
  'plan',
  'achievements',
  'profile',
  'notifications',
  'settings',
  'subjects',
  'admission',
  'targets',
  'scores',
  'strategy',
  'share',
  'blueprint',
] as const;

export function Headers() {
  const { isTablet } = useResponsiveLayout();
  return (
    <ScreenContainer contentStyle={{ gap: 8 }} accessibilityLabel="Cabeceras">
      <AppHeader
        variant="image"
        size="lg"
        eyebrow="Simulacro número uno"
        title="Hola, Antonia"
        subtitle="Hoy es un buen día para practicar"
        right={<IconButton icon="bell" variant="inverse" size="sm" accessibilityLabel="Notificaciones" />}
      />
      <AppHeader
        variant="compact"
        size="lg"
        title="Un título largo que necesita más de una línea en un teléfono angosto"
        subtitle="Y un subtítulo que también necesita varias líneas para decir todo lo que tiene que decir"
        onBack={() => undefined}
      />
      {artworks.map((artwork, index) => (
        <AppHeader
          key={artwork}
          artwork={artwork}
          title={artwork}
          subtitle="Una línea que explica la pantalla"
          size={index % 2 ? 'sm' : 'md'}
          showBrand={index % 3 > 0}
          onBack={index % 2 ? () => undefined : undefined}
        />
      ))}
      <ChileIllustrationHeader />
      <ChileIllustrationHeader height={isTablet ? 230 : 290} variant="minimal" accessibilityLabel="Otro cielo" />
      <AppHeaderArtwork />
    </ScreenContainer>
  );
}
