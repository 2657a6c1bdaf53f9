import { Companies } from '@/devserver/companies';
import type { Company } from '@/devserver/Company';
import { Faults } from '@/devserver/faults';
import { BadRequest, refusal, type Answer, type Request } from '@/devserver/http';
import { tenants } from '@/devserver/people';
import { answerRequest } from '@/devserver/router';
import { routes } from '@/devserver/routes';
import { Transfers } from '@/devserver/transfers';

/** The sample server without its network: it answers in the same breath. */
export class Office {
  readonly faults = new Faults();
  private readonly companies = new Companies(false);
  readonly transfers = new Transfers(this.faults);
  readonly company: Company = this.companies.get(tenants.main);

  constructor() {
    // Its people take part in the play: what they approve, they approve there.
    this.transfers.reviewAfter = Infinity;
  }

  answer(request: Request): Answer {
    const { companies, faults, transfers } = this;
    try {
      const services = { accounts: companies.accounts, companies, transfers, faults };
      return answerRequest(routes, request, services) ?? refusal(404, 'There is no such request.');
    } catch (failure) {
      if (failure instanceof BadRequest) return refusal(400, failure.message);
      throw failure;
    }
  }
}
