import { z } from 'zod';

const email = z.string().trim().pipe(z.email('Ingresa un correo válido.'));
const password = z.string().min(6, 'Usa al menos 6 caracteres.');

export const loginSchema = z.object({ email, password });
export const forgotPasswordSchema = z.object({ email });

export const registerSchema = z
  .object({ email, password, confirmPassword: z.string().min(1, 'Confirma tu contraseña.') })
  .refine((form) => form.password === form.confirmPassword, {
    message: 'Las contraseñas no coinciden.',
    path: ['confirmPassword'],
    // Otherwise zod compares the passwords only once all other fields are valid.
    when: ({ value }) => (value as { confirmPassword?: unknown }).confirmPassword !== '',
  });
