import { memo } from 'react';
import type { ImageSourcePropType } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { AppCard } from '#/ui/AppCard';
import { AppText } from '#/ui/AppText';
import { ZoomableImage } from './ZoomableImage';

export interface ImageResource {
  source: ImageSourcePropType;
  width?: number;
  height?: number;
}

interface QuestionImageProps {
  imageId: string;
  alt: string;
  resource?: ImageResource;
}

export const QuestionImage = memo(function QuestionImage({ imageId, alt, resource }: QuestionImageProps) {
  useAppColorScheme();
  if (!resource) {
    return (
      <AppCard variant="soft" accessibilityLabel={`Imagen no disponible: ${alt}`}>
        <AppText variant="label">Imagen no disponible sin conexión</AppText>
        <AppText tone="secondary">{`El recurso “${imageId}” aún no está incluido en este dispositivo.`}</AppText>
      </AppCard>
    );
  }
  const { source, width, height } = resource;
  return <ZoomableImage source={source} alt={alt} aspectRatio={width && height ? width / height : undefined} />;
});
