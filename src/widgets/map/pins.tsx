import type { Map as LeafletMap } from 'leaflet'
import { useEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import type { MapPin } from './map_view'
import { showPins } from './pin_layer'
import { Sprites } from './pin_sprites'

interface Props {
  map: LeafletMap
  pins: readonly MapPin[]
  /** Width of a pin, in pixels. */
  size: number
}

export function Pins({ map, pins, size }: Props) {
  const redraw = useRef(() => {})
  const [sprites] = useState(() => new Sprites(size, () => redraw.current()))
  const [pane] = useState(() => Object.assign(map.createPane('pins'), { style: 'z-index: 600; pointer-events: none' }))
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => {
    const layer = showPins(map, canvas.current!, pins, size, sprites)
    redraw.current = layer.redraw
    return () => {
      redraw.current = () => {} // pictures that are still loading call this later
      layer.end()
    }
  }, [map, pins, size, sprites])
  return (
    <>
      {createPortal(<canvas ref={canvas} className="leaflet-zoom-animated absolute max-w-none" />, pane)}
      {/* Screen readers and the keyboard can't use the canvas, so they get a list of buttons. */}
      <ul className="sr-only">
        {pins.map(({ id, label, onTap }) => (
          <li key={id}>{onTap ? <button onClick={onTap}>{label}</button> : label}</li>
        ))}
      </ul>
    </>
  )
}
