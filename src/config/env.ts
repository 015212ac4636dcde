import { StateObject } from '#/state/state_object'
import type { EnvFields } from './env_fields'
import { envProd } from './env_prod'

/** URLs and keys that were fixed when this version was built. */
export class Env extends StateObject<EnvFields> {
  build(): EnvFields {
    return envProd
  }
}
export const envProvider = Env.provider('envProvider', { ofPhone: true })
