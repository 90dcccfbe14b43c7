// One of the processes among which `make` shares out the forms.
import sharp from 'sharp';
import { writePublic } from '../kit/output';
import { LEVELS } from './bake/levels';
import { bakeModels } from './bake/model';
import { FALLEN_FOLDER, FIGURE_FOLDER, type Form, formKey, MODEL_FOLDER, modelIds } from './forms';
import { fallenPicture, figurePictures, portraitPicture, stillPictures } from './pictures/pictures';
import { Subject } from './pictures/subject';
import { DESIGNS } from './species';

/**
 * Takes one job at a time as a message, bakes or draws that form, writes the results to the public
 * folders and answers the parent process. A full job bakes the models first and makes every
 * picture from the hero model just baked; "models" stops after the two model files.
 */
export interface Job extends Form {
  /** "fallen" is one picture, of the model as it is. */
  readonly makes: 'all' | 'models' | 'fallen';
}

// The work is already split among processes, so each keeps sharp to one thread; otherwise they
// would compete for the same cores.
sharp.concurrency(1);
// Success answers with an empty object and failure with the form's key and stack, so a rejected
// job still gets its reply.
process.on('message', (job: Job) => {
  makeForm(job).then(
    () => process.send?.({}),
    (error: Error) => process.send?.({ failure: `${formKey(job)}: ${error.stack}` }),
  );
});

async function makeForm(job: Job): Promise<void> {
  if (job.makes === 'fallen') return makeFallen(job, await Subject.of(job));
  const ids = modelIds(job);
  // A form can go by several ids, and each gets its own copy of the same bytes.
  const publish = (suffix: string, bytes: Uint8Array): void => {
    for (const id of ids) writePublic(MODEL_FOLDER + id + suffix, bytes);
  };
  const { hero, foe } = await bakeModels(DESIGNS[job.species], job.stage);
  publish(LEVELS.hero.suffix, hero);
  publish(LEVELS.foe.suffix, foe);
  if (job.makes === 'models') return;

  const subject = await Subject.from(hero);
  const stills = await stillPictures(subject);
  publish('.still.webp', stills.full);
  publish('.still-s.webp', stills.small);
  publish('.thumb.webp', stills.thumb);
  const figures = await figurePictures(subject, job.species);
  writePublic(`${FIGURE_FOLDER}${formKey(job)}.webp`, figures.full);
  writePublic(`${FIGURE_FOLDER}thumb/${formKey(job)}.webp`, figures.thumb);
  // The portrait is named after the species alone, so only a form that bears the species' own id
  // writes it, and other forms leave it be.
  if (ids.includes(job.species))
    writePublic(`${MODEL_FOLDER}${job.species}.portrait.webp`, await portraitPicture(subject));
  // Awaited so that the success reply is not sent before this last picture is written.
  await makeFallen(job, subject);
}

async function makeFallen(form: Form, subject: Subject): Promise<void> {
  writePublic(`${FALLEN_FOLDER}${formKey(form)}.webp`, await fallenPicture(subject));
}
