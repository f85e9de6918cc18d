import { memo, useState } from 'react';
import { Image, type ImageSourcePropType, Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAppColorScheme } from '#/core/colorScheme';
import { clamp } from '#/core/numbers';
import { spokenHint } from '#/platform/spokenHint';
import { colors, createThemedStyleSheet, interactions, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { IconButton } from '#/ui/IconButton';
import { ModalWindow } from '#/ui/ModalWindow';
import { useReducedMotion } from '#/ui/useReducedMotion';

interface ZoomableImageProps {
  source: ImageSourcePropType;
  alt: string;
  /** Width over height. */
  aspectRatio?: number;
  style?: StyleProp<ViewStyle>;
}

export const ZoomableImage = memo(function ZoomableImage({
  source,
  alt,
  aspectRatio = 1.6,
  style,
}: ZoomableImageProps) {
  useAppColorScheme();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Pressable
        role="button"
        aria-label={`Ampliar imagen: ${alt}`}
        {...spokenHint('Abre una vista con controles de zoom')}
        onPress={() => setIsOpen(true)}
        style={[styles.preview, { aspectRatio }, style]}
      >
        <Image aria-hidden source={source} resizeMode="contain" fadeDuration={0} style={styles.image} />
        <View style={styles.badge}>
          <AppIcon name="search" size={14} color={colors.white} />
          <AppText variant="caption" tone="inverse">
            Ampliar
          </AppText>
        </View>
      </Pressable>
      <ImageViewer source={source} alt={alt} isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
});

interface ImageViewerProps extends Pick<ZoomableImageProps, 'source' | 'alt'> {
  isOpen: boolean;
  onClose: () => void;
}

function ImageViewer({ source, alt, isOpen, onClose }: ImageViewerProps) {
  const insets = useSafeAreaInsets();
  const reducedMotion = useReducedMotion();
  const [zoom, setZoom] = useState(1);
  const zoomBy = (step: number) => setZoom((current) => clampZoom(current + step));
  const close = () => {
    setZoom(1);
    onClose();
  };
  return (
    <ModalWindow visible={isOpen} name={alt} animationType={reducedMotion ? 'none' : 'fade'} onBack={close}>
      <View style={[styles.viewer, { paddingTop: insets.top + spacing.sm, paddingBottom: insets.bottom + spacing.lg }]}>
        <View style={styles.header}>
          <AppText variant="label" tone="inverse" numberOfLines={1} style={styles.title}>
            {alt}
          </AppText>
          <IconButton icon="close" variant="inverse" size="sm" accessibilityLabel="Cerrar imagen" onPress={close} />
        </View>
        <View style={styles.canvas}>
          <Image
            role="img"
            aria-label={alt}
            source={source}
            resizeMode="contain"
            style={[styles.image, { transform: [{ scale: zoom }] }]}
          />
        </View>
        <View style={styles.controls}>
          <ZoomButton sign="−" name="Alejar imagen" disabled={zoom === MIN_ZOOM} onPress={() => zoomBy(-0.5)} />
          <AppText variant="titleSm" tone="inverse" align="center" aria-live="polite" style={styles.zoom}>
            {`${Math.round(zoom * 100)}%`}
          </AppText>
          <ZoomButton sign="+" name="Acercar imagen" disabled={zoom === MAX_ZOOM} onPress={() => zoomBy(0.5)} />
        </View>
      </View>
    </ModalWindow>
  );
}

interface ZoomButtonProps {
  sign: string;
  name: string;
  disabled: boolean;
  onPress: () => void;
}

const ZoomButton = ({ sign, name, disabled, onPress }: ZoomButtonProps) => (
  <Pressable
    role="button"
    aria-label={name}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={[styles.zoomButton, disabled && { opacity: interactions.disabledOpacity }]}
  >
    <AppText variant="title" tone="inverse">
      {sign}
    </AppText>
  </Pressable>
);

const MIN_ZOOM = 1;
const MAX_ZOOM = 3;
const clampZoom = (zoom: number) => clamp(zoom, MIN_ZOOM, MAX_ZOOM);

const styles = createThemedStyleSheet(() => ({
  preview: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 680,
    minHeight: 160,
    maxHeight: 520,
    overflow: 'hidden',
    borderRadius: radii.md,
    backgroundColor: colors.surfaceMuted,
  },
  image: { width: '100%', height: '100%' },
  badge: {
    position: 'absolute',
    right: spacing.sm,
    bottom: spacing.sm,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: radii.pill,
    backgroundColor: `${colors.navyDark}D9`,
    pointerEvents: 'none',
  },
  viewer: { flex: 1, gap: spacing.md, backgroundColor: `${colors.navyDark}FC` },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingHorizontal: spacing.lg },
  title: { flex: 1 },
  canvas: { flex: 1, overflow: 'hidden' },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: spacing.lg },
  zoom: { minWidth: 72 },
  zoomButton: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.pill,
    backgroundColor: colors.surfaceInverse,
  },
}));
