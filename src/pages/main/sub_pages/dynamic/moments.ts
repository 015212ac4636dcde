import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { lastBlockChange } from '#/services/state_manager/people/block'
import { Notifier } from '#/state/notifier'
import { AsyncStateObject } from '#/state/state_object'
import { PagingController } from '#/widgets/list_view/paging_controller'

type Moment = DynamicListBeanModel

/**
 * The latest change to posts, for example a like or a deletion, as a function that every list of posts applies to its
 * items. It returns the new version of a post, or null if the post must disappear.
 */
export const lastMomentChange = new Notifier<(moment: Moment) => Moment | null>((moment) => moment)

// Blocking a user on another page removes their posts, too.
lastBlockChange.listen((news) => {
  if (news?.isBlack) lastMomentChange.state = (moment) => (moment.uid === news.uid ? null : moment)
})

/** List of posts that is loaded with one request. */
export abstract class Moments extends AsyncStateObject<readonly Moment[]> {
  protected abstract load(): Promise<{ readonly list?: readonly Moment[] | null } | null>

  async build(): Promise<readonly Moment[]> {
    this.onDispose(
      lastMomentChange.listen((change) => this.patch((all) => all.flatMap((moment) => change(moment) ?? []))),
    )
    return (await this.load())?.list ?? []
  }
}

/** List of posts that is loaded page by page. */
export abstract class MomentPages extends PagingController<Moment> {
  override build() {
    this.onDispose(
      lastMomentChange.listen((change) => {
        for (const moment of this.items) if (!change(moment)) this.drop(moment.id)
        this.edit((all) => all.map((moment) => change(moment) ?? moment))
      }),
    )
    return super.build()
  }

  idOf({ id }: Moment): number {
    return id
  }
}
