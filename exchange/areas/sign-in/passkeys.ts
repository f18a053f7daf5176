import {
  generateAuthenticationOptions,
  generateRegistrationOptions,
  verifyAuthenticationResponse,
  verifyRegistrationResponse,
  type WebAuthnCredential,
} from '@simplewebauthn/server'
import type { FastifyRequest } from 'fastify'
import { randomBytes } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

interface Passkey {
  /**
   * The name for listing and deleting. It is not the credential's own id, by which the sign-in
   * finds the passkey.
   */
  id: string
  owner: Person
  label: string
  createdAt: number
  credential: WebAuthnCredential
}

/** Passkeys, verified as a real server does. */
export default function passkeys(exchange: Exchange): void {
  const kept: Passkey[] = []
  const registrations = new Map<Person, string>()
  const challenges = new Map<string, string>()

  exchange.get('/uc/webauthn/enabled', { session: 'optional' }, () => true)
  exchange.get('/uc/webauthn/list', { session: 'needed' }, ({ person }) =>
    kept
      .filter(({ owner }) => owner === person)
      .map(({ id, label, createdAt }) => ({ id, label, createdAt: String(createdAt) })),
  )
  exchange.delete('/uc/webauthn/delete/:id', { session: 'needed' }, ({ person, params }) => {
    // The owner has to match as well, so somebody else's passkey is answered like one that does
    // not exist.
    const index = kept.findIndex(({ id, owner }) => id === params.id && owner === person)
    if (index < 0) throw refuse(500, 'No such passkey')
    kept.splice(index, 1)
  })

  exchange.post('/uc/webauthn/register-begin', { session: 'needed' }, async ({ person, request }) => {
    // The authenticator stores the passkey with its account, so that a later sign-in can do
    // without an email. The excluded credentials keep a device from registering a second one for
    // the same person.
    const options = await generateRegistrationOptions({
      rpName: 'Norvanta',
      rpID: siteOf(request).host,
      userName: person.email,
      userID: new TextEncoder().encode(String(person.id)),
      excludeCredentials: kept.filter(({ owner }) => owner === person).map(({ credential }) => credential),
      authenticatorSelection: { residentKey: 'required', userVerification: 'required' },
    })
    // Beginning again replaces the earlier challenge, so only the latest attempt can be finished.
    registrations.set(person, options.challenge)
    return options
  })
  exchange.post(
    '/uc/webauthn/register-finish',
    {
      session: 'needed',
      form: ['credentialId', 'attestationObject', 'clientDataJSON', 'transports?', 'label?'],
    },
    async ({ person, form, request }) => {
      const expectedChallenge = registrations.get(person) ?? ''
      // Removed before the check, so a challenge serves one attempt, even a failed one. After a
      // refusal the app has to begin again.
      registrations.delete(person)
      const id = form.credentialId!
      // The form is flat, while the library expects the nested shape a browser produces.
      // Transports arrive as one text: "internal,hybrid" becomes two entries, and a missing field
      // an empty list.
      const response = {
        attestationObject: form.attestationObject!,
        clientDataJSON: form.clientDataJSON!,
        transports: (form.transports?.split(',') ?? []) as [],
      }
      const { registrationInfo } = await verified(
        verifyRegistrationResponse({
          response: { id, rawId: id, type: 'public-key', clientExtensionResults: {}, response },
          expectedChallenge,
          expectedOrigin: siteOf(request).origins,
          expectedRPID: siteOf(request).host,
        }),
      )
      // Plain base64: its "/" breaks an address unless the app encodes it.
      const passkeyId = Buffer.concat([Buffer.from([0xff, 0xef]), randomBytes(7)]).toString('base64')
      // Present at this point, because verified() has already refused any result that failed.
      const { credential } = registrationInfo!
      kept.push({
        id: passkeyId,
        owner: person,
        label: form.label ?? '',
        createdAt: exchange.now(),
        credential,
      })
    },
  )

  exchange.post(
    '/uc/webauthn/authenticate-begin',
    { session: 'none', form: ['identifier?'] },
    async ({ form, request }) => {
      // Without an email, or with one that has no passkeys, this is empty. The browser then offers
      // whatever passkeys it has for this site.
      const owned = kept.filter(({ owner }) => owner.email === form.identifier?.toLowerCase())
      const options = await generateAuthenticationOptions({
        rpID: siteOf(request).host,
        userVerification: 'required',
        allowCredentials: owned.map(({ credential }) => credential),
      })
      // A random id for each attempt lets several guests sign in at once without overwriting each
      // other's challenge.
      const challengeId = randomBytes(12).toString('hex')
      challenges.set(challengeId, options.challenge)
      return { ...options, challengeId }
    },
  )
  exchange.post(
    '/uc/webauthn/authenticate-finish',
    {
      session: 'none',
      form: ['credentialId', 'userHandle', 'authenticatorData', 'clientDataJSON', 'signature', 'challengeId'],
    },
    async ({ form, request }) => {
      const { credentialId, challengeId, ...rest } = form
      const expectedChallenge = challenges.get(challengeId!) ?? ''
      // Used up whatever the outcome, as with registration.
      challenges.delete(challengeId!)
      const passkey = kept.find(({ credential }) => credential.id === credentialId)
      if (!passkey) throw refuse(500, 'This passkey is not known here')
      const { authenticatorData = '', clientDataJSON = '', signature = '', userHandle = '' } = rest
      const { authenticationInfo } = await verified(
        verifyAuthenticationResponse({
          response: {
            id: credentialId!,
            rawId: credentialId!,
            type: 'public-key',
            clientExtensionResults: {},
            response: { authenticatorData, clientDataJSON, signature, userHandle },
          },
          expectedChallenge,
          expectedOrigin: siteOf(request).origins,
          expectedRPID: siteOf(request).host,
          credential: passkey.credential,
        }),
      )
      // The library compares the next sign-in with this number and refuses a counter that has not
      // grown, unless both are 0. Without storing it, a copied authenticator would go unnoticed.
      passkey.credential.counter = authenticationInfo.newCounter
      return { Authorization: exchange.people.signIn(passkey.owner) }
    },
  )
}

/** On a phone, the app's origin is the SHA-256 of the key that signed it: here of the one that all debug builds have. */
const DEBUG_APP = 'android:apk-key-hash:-sYXRdwJA3hvue3mKpYrOZ9zSPC7b4mbgzJmdZEDO5w'

/** The site under which this browser knows the exchange, and the origins that may use its passkeys. */
function siteOf(request: FastifyRequest): { origins: string[]; host: string } {
  return { origins: [`${request.protocol}://${request.host}`, DEBUG_APP], host: request.hostname }
}

/**
 * Brings both kinds of failure to one refusal: the library rejects when, for instance, the
 * challenge or the origin differs, and otherwise reports verified as false. Only a rejection has a
 * message to pass on.
 */
async function verified<Result extends { verified: boolean }>(check: Promise<Result>): Promise<Result> {
  const result = await check.catch((error: Error) => error)
  if (result instanceof Error || !result.verified)
    throw refuse(
      500,
      `The passkey could not be verified${result instanceof Error ? `: ${result.message}` : ''}`,
    )
  return result
}
