import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, type AppTextProps } from './AppText';

/** A number on one line. It is drawn smaller if there is too little room. */
export function FittedText({ style, ...text }: AppTextProps) {
  const [room, setRoom] = useState(0);
  const [width, setWidth] = useState(0);
  const scale = width > room && room > 0 ? room / width : 1;
  return (
    <View style={styles.room} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}>
      <AppText
        {...text}
        style={[style, styles.line, { transform: [{ scale }] }]}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flexDirection: 'row' },
  line: { flexShrink: 0, transformOrigin: 'left' },
});
