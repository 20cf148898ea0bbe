// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Stage } from './Stage';
import { isGroundIn, useGuide } from './useGuide';

vi.mock('./footsteps', () => ({
  Footsteps: class {
    step() {}
    end() {}
  },
}));

const onArrived = vi.fn();
const onGone = vi.fn();

function Scene() {
  const guide = useGuide({ onArrived, onGone });
  const { place, instant } = guide;
  const juk = place === 'entering' || place === 'leaving' ? place : 'hidden';
  return (
    <>
      <button type="button" onClick={guide.come}>
        Come
      </button>
      <button type="button" onClick={guide.leave}>
        Leave
      </button>
      <button type="button" onClick={guide.hurry}>
        Hurry
      </button>
      <Stage
        groundIn={isGroundIn(guide)}
        juk={juk}
        volume={0}
        instant={instant}
        onMotion={guide.follow}
      />
    </>
  );
}

test('hurrying ends the guide’s current arrival or departure, but not the next one', () => {
  vi.useFakeTimers();
  render(<Scene />);
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

  press('Hurry');
  press('Come');
  wait(1000);
  expect(onArrived).not.toHaveBeenCalled();
  press('Hurry');
  wait(500);
  expect(onArrived).toHaveBeenCalledOnce();

  press('Leave');
  wait(1000);
  expect(onGone).not.toHaveBeenCalled();
  press('Hurry');
  expect(onGone).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
