// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { ReportCompanionModal } from './ReportCompanionModal';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('the reason "Other" needs details, which are kept if the report can’t be sent', async () => {
  const kez = testKez();
  kez.reportSubmit.mockResolvedValueOnce({ ok: false, code: 'PROXY_RATE_LIMITED' });
  kez.reportSubmit.mockResolvedValueOnce({ ok: true });
  const companion = { name: 'Mira', public_id: null } as never;
  render(<ReportCompanionModal companion={companion} onClose={() => {}} />);
  const submit = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Submit report' });
  expect(submit().disabled).toBe(true);
  fireEvent.click(screen.getByLabelText('Other'));
  const details = screen.getByRole('textbox', { name: 'Report details' });
  fireEvent.change(details, { target: { value: '  ' } });
  expect(submit().disabled).toBe(true);
  fireEvent.change(details, { target: { value: ' Sells soap. ' } });
  fireEvent.click(submit());
  const limit = 'Daily report limit reached. Try again tomorrow.';
  expect((await screen.findByRole('alert')).textContent).toBe(limit);
  fireEvent.click(submit());
  await screen.findByText('Report sent');
  const report = { reasons: ['other'], comment: 'Sells soap.', characterName: 'Mira' };
  expect(kez.reportSubmit.mock.calls).toEqual([[report], [report]]);
});
