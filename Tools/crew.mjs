// Runs jobs in several threads. Each thread takes the next job as soon as it is free.
import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';

/**
 * Gives the results in the order of the jobs. The module at the URL runs in each thread: it answers a job with its
 * result, or with an `error`. `done` is called with each job and its result.
 */
export async function doAll(jobs, module, done = () => {}) {
  const results = new Array(jobs.length);
  let next = 0;
  const work = () => new Promise((finish, fail) => {
    const worker = new Worker(module);
    let job;
    const takeNext = () => {
      job = next++;
      if (job < jobs.length) worker.postMessage(jobs[job]);
      else worker.terminate().then(finish);
    };
    worker.on('error', fail);
    worker.on('message', result => {
      if (result.error) return fail(new Error(result.error));
      results[job] = result;
      done(jobs[job], result);
      takeNext();
    });
    takeNext();
  });
  await Promise.all(Array.from({ length: Math.min(availableParallelism(), jobs.length) }, work));
  return results;
}
