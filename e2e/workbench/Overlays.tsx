import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { showAlert } from '#/platform/showAlert';
import { AppText } from '#/ui/AppText';
import { BottomSheet } from '#/ui/BottomSheet';
import { ConfirmationModal } from '#/ui/ConfirmationModal';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SearchInput } from '#/ui/SearchInput';

const LONG = 'Un texto que sigue y sigue para que el panel tenga más de lo que cabe en la pantalla. '.repeat(40);

export function Overlays() {
  const navigation = useNavigation();
  const [open, setOpen] = useState<string>();
  const [answer, setAnswer] = useState('ninguna');
  const [search, setSearch] = useState('');
  const close = () => setOpen(undefined);
  const askTwice = () => {
    showAlert('¿Salir de la práctica?', 'Puedes seguir más tarde donde quedaste.', [
      { text: 'Seguir', style: 'cancel', onPress: () => setAnswer('seguir') },
      { text: 'Salir', style: 'destructive', onPress: () => setAnswer('salir') },
    ]);
    showAlert('Listo');
  };
  return (
    <ScreenContainer padded contentStyle={{ gap: 12, paddingVertical: 24 }} accessibilityLabel="Paneles">
      {['Panel largo', 'Panel fijo', 'Panel ocupado', 'Panel completo', 'Peligro'].map((name) => (
        <PrimaryButton key={name} label={name} onPress={() => setOpen(name)} />
      ))}
      <PrimaryButton label="Preguntar dos veces" onPress={askTwice} />
      <AppText>Respuesta: {answer}</AppText>
      <BottomSheet visible={open === 'Panel largo'} onClose={close} title="Panel largo" description="Se desplaza">
        <SearchInput value={search} onChangeText={setSearch} />
        <AppText>{LONG}</AppText>
        <PrimaryButton label="Preguntar aquí" onPress={askTwice} />
        <PrimaryButton label="Ir a otra pantalla" onPress={() => navigation.navigate('Elsewhere' as never)} />
      </BottomSheet>
      <BottomSheet visible={open === 'Panel fijo'} onClose={close} title="Panel fijo" dismissible={false} size="sm">
        <PrimaryButton label="Terminar" onPress={close} />
      </BottomSheet>
      <BottomSheet
        visible={open === 'Panel ocupado'}
        onClose={close}
        title="Panel ocupado"
        disabled
        loading
        size="lg"
      />
      <BottomSheet visible={open === 'Panel completo'} onClose={close} title="Panel completo" variant="full" />
      <ConfirmationModal
        visible={open === 'Peligro'}
        variant="danger"
        size="lg"
        title="¿Entregar el simulacro?"
        description={LONG}
        onConfirm={close}
        onCancel={close}
      />
    </ScreenContainer>
  );
}
