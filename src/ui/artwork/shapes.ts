// Outlines around a centre; `size` is the distance to the outermost point.

export const star = (x: number, y: number, size: number) => {
  const points = Array.from({ length: 10 }, (_, corner) => {
    const angle = (corner * Math.PI) / 5;
    const distance = corner % 2 ? size * 0.46 : size;
    return `${(x + distance * Math.sin(angle)).toFixed(2)} ${(y - distance * Math.cos(angle)).toFixed(2)}`;
  });
  return `M${points.join('L')}z`;
};

export const sparkle = (x: number, y: number, size: number) => {
  const waist = size * 0.14;
  return (
    `M${x} ${y - size}Q${x + waist} ${y - waist} ${x + size} ${y}Q${x + waist} ${y + waist} ${x} ${y + size}` +
    `Q${x - waist} ${y + waist} ${x - size} ${y}Q${x - waist} ${y - waist} ${x} ${y - size}z`
  );
};

export const tick = (x: number, y: number, size: number) =>
  `M${x - size} ${y + size * 0.1}l${size * 0.7} ${size * 0.7} ${size * 1.3} ${-size * 1.5}`;
