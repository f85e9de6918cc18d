import { useState } from 'react';
import { ActivityIndicator, Pressable, type StyleProp, TextInput, View, type ViewStyle } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { buttonHeights, colors, createThemedStyleSheet, interactions, radii, spacing, typography } from '#/theme';
import { AppIcon } from './AppIcon';
import { useInputTextSize } from './AppText';

interface SearchInputProps {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  variant?: 'filled' | 'plain';
  size?: keyof typeof buttonHeights;
  disabled?: boolean;
  loading?: boolean;
  error?: boolean;
  onSubmit?: () => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function SearchInput({
  value,
  onChangeText,
  placeholder = 'Buscar',
  variant = 'filled',
  size = 'md',
  disabled = false,
  loading = false,
  error = false,
  onSubmit,
  accessibilityLabel = 'Buscar',
  style,
  testID,
}: SearchInputProps) {
  useAppColorScheme();
  const textSize = useInputTextSize();
  const [isFocused, setIsFocused] = useState(false);
  return (
    <View
      style={[
        styles.shell,
        {
          minHeight: buttonHeights[size],
          borderColor: error ? colors.danger : isFocused ? colors.primary : colors.track,
          backgroundColor: variant === 'filled' ? colors.surface : 'transparent',
          opacity: disabled ? interactions.disabledOpacity : 1,
        },
        style,
      ]}
    >
      {loading ? (
        <ActivityIndicator aria-hidden size="small" color={colors.primary} />
      ) : (
        <AppIcon name="search" size={21} color={isFocused ? colors.primary : colors.iconMuted} />
      )}
      <TextInput
        value={value}
        onChangeText={onChangeText}
        onSubmitEditing={onSubmit}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        placeholder={placeholder}
        placeholderTextColor={colors.textMuted}
        autoCorrect={false}
        enterKeyHint="search"
        editable={!disabled}
        aria-label={accessibilityLabel}
        aria-disabled={disabled}
        aria-busy={loading}
        testID={testID}
        style={[styles.field, textSize]}
      />
      {value && !disabled ? (
        <Pressable role="button" aria-label="Limpiar búsqueda" onPress={() => onChangeText('')} style={styles.clear}>
          <AppIcon name="close" size={18} color={colors.iconMuted} />
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  shell: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingLeft: spacing.md,
    borderWidth: 1.5,
    borderRadius: radii.md,
  },
  field: {
    ...typography.styles.bodySm,
    flex: 1,
    alignSelf: 'stretch',
    paddingVertical: 0,
    color: colors.text,
    // The shell's border shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  clear: {
    width: interactions.minTouchTarget,
    height: interactions.minTouchTarget,
    marginVertical: -1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));
