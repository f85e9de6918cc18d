import { useEffect } from 'react';
import { type Control, type FieldPath, type FieldValues, useController } from 'react-hook-form';
import { TextField, type TextFieldProps } from '#/ui/TextField';

interface FormFieldProps<Form extends FieldValues> extends TextFieldProps {
  control: Control<Form>;
  name: FieldPath<Form>;
  /** Fields to check again with this one. */
  deps?: FieldPath<Form>[];
  /** A text from elsewhere: it fills the field whenever it changes. */
  given?: string;
}

export function FormField<Form extends FieldValues>({ control, name, deps, given, ...input }: FormFieldProps<Form>) {
  const { field, fieldState } = useController({ control, name, rules: { deps } });
  const { ref, value, onBlur, onChange } = field;
  useEffect(() => {
    if (given) onChange(given);
  }, [given, onChange]);
  return (
    <TextField
      {...input}
      ref={ref}
      value={value}
      onBlur={onBlur}
      onChangeText={onChange}
      error={fieldState.error?.message}
    />
  );
}

type EmailFieldProps<Form extends FieldValues> = Omit<FormFieldProps<Form>, 'name' | 'label'>;

export const EmailField = <Form extends FieldValues & { email: string }>(field: EmailFieldProps<Form>) => (
  <FormField
    {...field}
    name={'email' as FieldPath<Form>}
    label="Correo electrónico"
    placeholder="nombre@correo.cl"
    inputMode="email"
    autoComplete="email"
    autoCapitalize="none"
    autoCorrect={false}
  />
);
