import { type Ref, useId, useState } from 'react';
import { Platform, Pressable, TextInput, type TextInputProps, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, radii, spacing, typography } from '#/theme';
import { AppText, useTextScale } from '#/ui/AppText';

interface AuthTextFieldProps extends Omit<TextInputProps, 'style'> {
  label: string;
  error?: string;
  /** Masks the text until the student asks to see it. */
  secure?: boolean;
  ref?: Ref<TextInput>;
}

export function AuthTextField({ label, error, secure = false, onFocus, onBlur, ...input }: AuthTextFieldProps) {
  useAppColorScheme();
  const scale = useTextScale();
  const { fontSize, lineHeight } = typography.styles.bodySm;
  const [isFocused, setIsFocused] = useState(false);
  const [isMasked, setIsMasked] = useState(secure);
  const errorId = useId();
  return (
    <View style={styles.field}>
      <AppText variant="label" aria-hidden>
        {label}
      </AppText>
      <View>
        <TextInput
          aria-label={label}
          placeholderTextColor={colors.textMuted}
          // Otherwise a browser takes the focus off the field to which the return key has just led.
          blurOnSubmit={false}
          {...input}
          {...(Platform.OS === 'web'
            ? { 'aria-invalid': Boolean(error), 'aria-describedby': error ? errorId : undefined }
            : { accessibilityHint: error })}
          secureTextEntry={isMasked}
          onFocus={(event) => {
            setIsFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsFocused(false);
            onBlur?.(event);
          }}
          style={[
            styles.input,
            { fontSize: fontSize * scale, lineHeight: lineHeight * scale },
            { borderColor: error ? colors.danger : isFocused ? colors.primary : colors.border },
            secure && styles.secureInput,
          ]}
        />
        {secure ? (
          <Pressable
            role="button"
            aria-label={isMasked ? 'Mostrar contraseña' : 'Ocultar contraseña'}
            hitSlop={8}
            onPress={() => setIsMasked(!isMasked)}
            style={styles.toggle}
          >
            <AppText variant="micro" tone="brand">
              {isMasked ? 'MOSTRAR' : 'OCULTAR'}
            </AppText>
          </Pressable>
        ) : null}
      </View>
      {error ? (
        <AppText nativeID={errorId} variant="caption" tone="danger" aria-live="polite">
          {error}
        </AppText>
      ) : null}
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  field: { gap: spacing.xs },
  input: {
    ...typography.styles.bodySm,
    height: 54,
    paddingHorizontal: spacing.lg,
    borderWidth: 1.5,
    borderRadius: radii.md,
    backgroundColor: colors.surface,
    color: colors.text,
    // The border shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  secureInput: { paddingRight: 96 },
  toggle: {
    position: 'absolute',
    right: 0,
    height: 54,
    paddingHorizontal: spacing.lg,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));
